#include "content/art/moves/Repertoire.h"

namespace art {
namespace {

using enum Cast;

// The families. Dancers arrive sharply on the beat, people who wait or talk take their time.
constexpr Feel kDance = {.move = 0.85f, .bounce = 11, .breath = 0.4f, .wide = 1, .merry = true};
constexpr Feel kGroove = {.move = 1.3f, .bounce = 12, .breath = 0.4f, .wide = 0.7f};
constexpr Feel kCheer = {.move = 0.9f, .bounce = 5, .breath = 0.6f, .wide = 1, .merry = true};
constexpr Feel kPose = {.move = 1.1f, .wide = 0.6f};
constexpr Feel kGesture = {.move = 1.3f};
constexpr Feel kTalk = {.move = 1.6f, .bounce = 2};
constexpr Feel kIdle = {.move = 3.2f};
constexpr Feel kWait = {.move = 1.4f, .bounce = 3};
constexpr Feel kPatient = {.move = 1.8f, .breath = 1.4f};
constexpr Feel kFace = {.move = 1.6f, .breath = 0.5f};
// Close to the camera one sees the head alone.
constexpr Feel kMien = {.move = 0.5f, .breath = 0.5f, .sits = true};
constexpr Feel kStill = {.move = 0.6f, .breath = 0.3f, .sits = true};

const Piece kPieces[] = {
    // Waiting.
    {Girl, "com_standby", kIdle,
     "3 shiftR hipR glanceR looseL / 4 shiftR hipR tiltL laugh looseL / 3 shiftL hipL glanceL looseR / "
     "4 shiftL hipL tiltR laugh looseR / 2 stand",
     true},
    {Boy, "du_standby", kIdle,
     "3 shiftR glanceR hipR looseL / 4 shiftR tiltL hipR looseL laugh / 3 shiftL folded proud / "
     "4 shiftL folded glanceL laugh / 2 stand",
     true},
    // Each in an own way, side by side: a hand at the hip and a foot that taps, folded arms, hands behind the
    // back, fingers in the hair.
    {Both, "wait_01", kWait,
     "1.5 shiftR hipR looseL laugh / 2.5 shiftR hipR looseL tiltR / 0.5 heelL hipR looseL / "
     "0.5 shiftR hipR looseL / 0.5 heelL hipR looseL laugh / 0.5 shiftR hipR looseL / 0.5 heelL hipR looseL "
     "/ "
     "0.5 shiftR hipR looseL / 3 shiftR hip lookL laugh / 1.5 stand",
     true},
    {Both, "wait_02", kWait,
     "1.5 shiftL folded proud / 3 shiftL folded proud lookR / 0.5 heelR folded / 0.5 shiftL folded / "
     "0.5 heelR folded / 0.5 shiftL folded / 3 shiftL folded tiltL laugh / 1.5 stand",
     true},
    {Both, "wait_03", kWait,
     "1.5 shiftL rear tiltL laugh / 2 shiftR rear tiltR laugh / 2 shiftL rear tiltL / "
     "2 shiftR rear lookL laugh / 2 shiftL rear tiltL / 1.5 stand",
     true},
    {Both, "wait_04", kWait,
     "1.5 shiftR earR hipL tiltR laugh / 3 shiftR earR hipL lookL / 1.5 shiftL hip wink / "
     "3 shiftL hipL looseR tiltL laugh / 1.5 stand",
     true},
    {Girl, "match_standby", kGroove,
     "2 shiftL hip laugh / 2 shiftR hipR cheekL tiltR / 2 shiftL hip laugh tiltL / 2 stand hipR"},
    {Both, "match_win_standby", kGroove,
     "2 shiftR hipR looseL laugh / 2 shiftL hipR looseL / 2 shiftR hipR looseL laugh / 2 stand"},
    {Girl, "map_standby", kIdle, "3 shiftR lookR / 4 shiftR lookL laugh / 5 stand tiltR heart / 4 stand"},
    {Boy, "map_stand", kIdle, "4 shiftR lookR rear / 4 shiftL lookL rear / 4 stand laugh rear / 4 stand",
     true},
    {Boy, "win_standby", kGroove,
     "2 shiftL fist laugh / 2 shiftR fist laugh / 2 shiftL fist joy / 2 stand laugh"},
    // Requests for this one are stored with a blank before the file's name.
    {Boy, "show_standby", kIdle,
     "from stand micR talk / 3 stand micR talk / 4 shiftR micR openL talk / 3 stand micR openL talk / "
     "2 stand micR talk",
     true, " player01@show_standby"},

    // Talking.
    {Girl, "intro_say", kTalk,
     "2 stand openL talk tiltL / 2 shiftR openL openR talk / 2 stand heartR talk nod / 2 stand"},
    {Boy, "intro_say_b", kTalk,
     "2 stand openL talk tiltL / 2 shiftR open talk / 2 stand thumbR talk nod / 2 stand"},
    {Boy, "intro_in_b", kGesture,
     "1.5 stand waveR laugh / 2.5 shiftR waveR laugh tiltR / 2 stand hip laugh proud / 2 stand"},
    {Girl, "map_talk01", kTalk,
     "2 shiftR pointR talk lookR / 2 shiftR pointR talk / 2 stand open talk / 2 stand"},
    {Boy, "show_pose", kCheer,
     "from stand micR talk / 2 step micR highL talk / 2 step micR highL joy up / 2 step micR highL laugh / "
     "2 stand micR laugh"},

    // Being chosen, and trying clothes on.
    {Both, "map_choose", kDance,
     "from stand laugh / stepL highL hipR laugh / close aside joy / stepR highR hipL laugh / "
     "closeR asideR joy / jump high joy / squat fist laugh / 2 stand laugh",
     true},
    {Girl, "com_pose01", kPose,
     "step hipR earL tiltL laugh / 3 step hipR earL tiltL wink / 2 stand hip laugh / 2 stand"},
    {Girl, "com_pose02", kPose, "tap hipL thumbR laugh / 3 tap hipL thumbR bliss / 2 shiftR hip / 2 stand"},
    {Girl, "com_pose03", kPose,
     "close cheek tiltL laugh / 3 close cheek tiltR joy / 2 stand heart / 2 stand"},
    {Girl, "du_head", kCheer,
     "0.75 bounce ear oh / 1.25 shiftL ear tiltL joy / 1 shiftR ear tiltR joy / 2.5 step hipR earL tiltL "
     "wink / "
     "1.5 stand"},
    {Girl, "du_jacket", kCheer,
     "0.5 squat collar oh / 0.5 pivot fist laugh / 2.5 pivot spin:360 fist joy / 1 step hip proud laugh / "
     "2.5 step hipR earL tiltL wink / 1.5 stand"},
    {Girl, "du_pants", kCheer,
     "0.75 heelL hip down lookL laugh / 0.75 heelR hip down lookR laugh / 1 tapL hipR openL laugh / "
     "1 bounce clap joy / 2 step hip tiltL laugh / 1.5 stand"},
    {Girl, "du_satisfied", kCheer,
     "bounce heart oh / jump high joy / bounce fist joy / 3 step thumbL hipR wink / 2 stand laugh"},
    // They would like something else, and say so kindly.
    {Girl, "du_not_satisfied", kGesture,
     "2 stand hip down laugh / 1 shiftL hip lookL / 1 shiftL hip lookR / 1 shiftL hip lookL / "
     "1.5 shiftR shrug tiltR laugh / 1.5 stand"},
    {Girl, "du_pose01", kPose,
     "step highL hipR laugh / 3 step highL hipR wink / 2 stand hip laugh / 2 stand"},
    {Girl, "du_pose02", kPose, "lunge sideL hipR laugh / 3 lunge sideL hipR lookL joy / 2 stand / 2 stand"},
    {Girl, "du_pose03", kPose, "kneeL cheek joy / 2 kneeL cheek joy tiltL / 3 step thumb laugh / 2 stand"},
    {Boy, "du_bottom", kGesture,
     "2 heelL thigh bend down / 2 heelR thigh bend down lookR / 2 squat hip laugh / 2 stand"},
    {Girl, "du_buttom", kGesture,
     "2 heelL thigh bend down / 2 heelR thigh bend down lookR / 2 step hip laugh / 2 stand"},
    {Boy, "du_shose", kCheer,
     "0.75 heelL hip down lookL laugh / 0.75 heelR hip down lookR laugh / 1 kickL low laugh / 1 bounce clap "
     "joy / "
     "2 tapL hipR thumbL laugh / 1.5 stand"},
    {Boy, "du_top", kCheer,
     "0.5 squat collar oh / 0.5 pivot fist laugh / 1.5 pivot spin:360 fist joy / 1 wide folded proud laugh / "
     "2 wide folded proud wink / 1.5 stand"},
    {Boy, "du_ok", kCheer,
     "bounce fist laugh / 1 step thumbR hipL laugh / 3 step thumbR hipL wink / 2 stand laugh / 1 stand"},
    {Boy, "du_no", kGesture,
     "1.5 stand folded lookL / 1 stand folded lookR laugh / 1 stand folded lookL / 1 stand folded lookR / "
     "2 shiftR shrug tiltL laugh / 1.5 stand"},

    // The dances. Each takes eight beats, the first one sixteen, and ends in the easy stand from which the
    // next one starts.
    {Both, "dance_01", kDance,
     "stepL highL hipR laugh / closeL asideL / stepR highR hipL winkL / jump high joy / "
     "kneeL fistR rearL laugh / swayL highL lowR / squat roll laugh / even hipL waveR winkR / "
     "stepR highR hipL laugh / closeR asideR / stepL highL hipR winkR / jump high joy / "
     "kneeR fistL rearR laugh / swayR highR lowL / squat rollR laugh / stand"},
    {Both, "dance_02", kDance,
     "stepL loose laugh / closeL clap joy / stepR loose laugh / closeR clap joy / stepL sideL hipR / "
     "swayR sideR hipL / bounce top laugh / stand"},
    {Both, "dance_03", kDance,
     "stepL topL aimL hipR laugh / swayR belly lookR / stepL topL aimL hipR laugh / swayR belly lookR / "
     "squat roll / squat rollR / jump high joy / stand"},
    {Both, "dance_04", kDance,
     "kneeL fistR rearL laugh / kneeR fistL rearR laugh / kneeL fistR rearL / kneeR fistL rearR laugh / "
     "wide side / wide high up joy / closeL folded wink / stand"},
    {Both, "dance_05", kGroove,
     "stepL topL topR laugh / closeL top laugh / stepR sideL highR / closeR sideR highL / "
     "tapL cheek tiltL / tapR cheek tiltR joy / stepL waveL hipR laugh / stand"},
    {Both, "dance_06", kDance,
     "heelL fist laugh / bounce clap / heelR fist laugh / bounce clap joy / heelL openL hipR / "
     "heelR openR hipL / jump high joy / stand"},
    {Both, "dance_07", kDance,
     "kickL low laugh / backL fist / kickR low laugh / backR fist / wide highL lowR aim / "
     "wide highR lowL aim / squat folded proud / stand"},
    {Both, "dance_08", kDance,
     "pivot sideL bellyR laugh / 2 pivot spin:360 top joy / stepR highR hipL laugh / squat clap / "
     "star high joy / swayL hip wink / stand"},
    {Both, "dance_09_01", kDance,
     "stepL topL aimL lowR laugh / closeL hip / stepR topR aimR lowL laugh / closeR hip / "
     "swayL flossR laugh / swayR floss / swayL flossR joy / stand"},
    {Both, "dance_09_02", kDance,
     "stepR highR hipL laugh / closeR clap / stepL highL hipR laugh / closeL clap / vineL side / "
     "vineR side laugh / jump high joy / stand"},
    {Both, "dance_10_01", kDance,
     "heelL hip laugh / flickL hip lookL / heelL hip laugh / bounce clap joy / heelR hip laugh / "
     "flickR hip lookR / bounce clap joy / stand"},
    {Both, "dance_10_02", kDance,
     "vineL hip / stepL clap laugh / vineR hip / stepR clap laugh / flickL rearL fistR / "
     "flickR rearR fistL / jump high joy / stand"},
    {Both, "dance_11_01", kDance,
     "squat twistL low laugh / bounce twistR low / squat twistL low laugh / bounce twistR fist / "
     "tapL highL hipR / tapR highR hipL / closeL heart joy / stand"},
    {Both, "dance_11_02", kDance,
     "tapL sideL sideR laugh / tapR side laugh / wide top up joy / squat thigh down / wide top up joy / "
     "squat roll / stepL hipR thumbL wink / stand"},
    {Both, "dance_12_01", kDance,
     "squat folded down / bounce folded proud / swayL pointR hipL laugh / swayR pointL hipR laugh / "
     "squat folded down / star high joy / squat thigh laugh / stand"},
    {Both, "dance_12_02", kDance,
     "lungeL sideL fistR laugh / bounce fist / lungeR sideR fistL laugh / bounce fist / "
     "kneeL topL fistR / kneeR topR fistL joy / squat folded wink / stand"},
    {Both, "dance_13_01", kDance,
     "x:70 stepL sideL hipR laugh / crossR hip / x:140 stepL sideL hipR laugh / tapR clap joy / "
     "x:70 stepR sideR hipL laugh / crossL hip / x:0 stepR highR hipL laugh / stand"},
    {Both, "dance_13_02", kDance,
     "aheadL side laugh / aheadR high joy / tapL clap joy / backL side laugh / backR low / "
     "tapR clap joy / stepL high laugh / stand"},
    {Both, "dance_14_01", kDance,
     "swayL flossR laugh / swayR floss / swayL flossR laugh / swayR floss joy / lungeL dabL down / "
     "bounce fist / lungeR dabR down joy / stand"},
    {Both, "dance_14_02", kDance,
     "wide low laugh / squat belly down / wide top up joy / squat roll / swayL dabL down / "
     "swayR dabR down / stepL thumb wink / stand"},
    {Both, "dance_15_01", kCheer,
     "stepL topL aimL hipR laugh / stepR topR aimR hipL laugh / wide high joy / closeL clap / "
     "aloftL side laugh / aloftR side laugh / bounce top joy / stand"},
    {Both, "dance_15_02", kCheer,
     "kickL hip laugh / bounce clap / kickR hip laugh / bounce clap / star high joy / squat fist laugh / "
     "tiptoe top up joy / stand"},
    {Both, "dance_16_01", kDance,
     "star high joy / squat clap laugh / star high joy / squat clap laugh / swayL highL lowR / "
     "swayR highR lowL / kneeL cheek wink / stand"},
    {Both, "dance_16_02", kDance,
     "pivot sideL sideR laugh / 2 pivot spin:-360 heart bliss / stepR highR lowL laugh / "
     "tuck fist joy / lungeL highL hipR up laugh / lungeL highL hipR wink / stand"},
    {Both, "photo_dance", kDance,
     "stepL highL hipR laugh / swayR cheek joy / kneeL thumb wink / jump high joy / swayL sideL hipR / "
     "swayR sideR hipL / squat heart laugh / stand"},
    {Both, "dance_inter_01", kGroove,
     "1 swayL flossR / 1 swayR floss laugh / 1 swayL flossR / 1 swayR floss joy / 2 swayL clap laugh / "
     "2 stand"},
    {Girl, "dance_in01", kDance,
     "from z:-240 even laugh / z:-160 aheadL swingR rearL laugh / z:-80 aheadR swingL rearR laugh / "
     "z:0 aheadL swingR rearL laugh / z:0 stepR highR hipL joy / 2 stepR highR hipL joy / 2 stand"},
    {Girl, "dance_in02", kDance,
     "from x:-240 even laugh / x:-160 stepL sideL hipR laugh / closeL hip / x:0 stepL sideL hipR laugh / "
     "closeL clap joy / 2 stepL high laugh / 2 stand"},

    // The dance school: one short move for each part of the body.
    {Both, "study_rotate", kDance, "pivot side laugh / 2 pivot spin:360 top joy / stand"},
    {Both, "study_hand", kDance, "swayL top laugh / swayR top laugh / bounce clap joy / stand"},
    {Both, "study_jump", kDance, "bounce fist laugh / star high joy / bounce fist laugh / stand"},
    {Both, "study_leg", kDance, "highkickL side laugh / bounce hip joy / highkickR side laugh / stand"},
    // The coach claps the beat for who dances.
    {Boy, "study_clap", kGroove,
     "from swayL clap laugh / 0.5 swayL fist palm laugh / 0.5 swayL clap nod laugh / "
     "0.5 bounce fist palm laugh / 0.5 swayR clap joy / 0.5 swayR fist palm laugh / "
     "0.5 swayR clap nod laugh / 0.5 bounce fist palm laugh / 0.5 swayL clap laugh",
     true},

    // The end of a dance. The last pose is held.
    {Both, "dance_end_single", kCheer,
     "pivot side laugh / 2 pivot spin:360 top joy / lungeL highL aimL hipR laugh / 2 lungeL highL aimL hipR "
     "wink / "
     "2 lungeL highL aimL hipR laugh"},
    // In a couple each turns to the other one, and three spread out from where the leader stands.
    {Alike, "dance_end_double_l", kCheer,
     "bounce clap laugh / jump high joy / lungeL highL hipR lookL laugh / 2 lungeL highL hipR wink / "
     "3 lungeL highL hipR laugh"},
    {Alike, "dance_end_double_r", kCheer,
     "bounce clap laugh / jump high joy / lungeR highR hipL lookR laugh / 2 lungeR highR hipL winkR / "
     "3 lungeR highR hipL laugh"},
    {Alike, "end01_01", kCheer,
     "from z:140 even / bounce clap laugh / star top joy / squat fist laugh / wide top up joy / "
     "2 wide top tiltL laugh / 2 wide top joy"},
    {Alike, "end01_02", kCheer,
     "from x:-420 z:-120 even / bounce clap laugh / star top joy / squat fist laugh / "
     "lungeR highR hipL joy / 4 lungeR highR hipL laugh"},
    {Alike, "end01_03", kCheer,
     "from x:420 z:-120 even / bounce clap laugh / star top joy / squat fist laugh / "
     "lungeL highL hipR joy / 4 lungeL highL hipR laugh"},
    {Alike, "end02_01", kCheer,
     "from z:140 even / pivot clap laugh / 2 pivot spin:360 top joy / squat folded proud / "
     "4 squat folded proud wink"},
    {Alike, "end02_02", kCheer,
     "from x:-420 z:-120 even / pivotR clap laugh / 2 pivotR spin:-360 top joy / "
     "stepR lowL thumbR laugh / 4 stepR lowL thumbR winkR"},
    {Alike, "end02_03", kCheer,
     "from x:420 z:-120 even / pivot clap laugh / 2 pivot spin:360 top joy / stepL lowR thumbL laugh / "
     "4 stepL lowR thumbL wink"},
    {Both, "end01_position", kDance,
     "from z:-240 even laugh / z:-160 aheadL swingR rearL laugh / z:-80 aheadR swingL rearR laugh / "
     "z:0 aheadL swingR rearL laugh / 1 stand laugh"},
    {Both, "end02_position", kDance,
     "from x:-280 even laugh / x:-140 stepL sideL hipR laugh / closeL clap / x:0 stepL sideL hipR laugh / "
     "1 stand laugh"},

    // Winning. They end in a cheerful pose.
    {Girl, "match_win_001", kCheer,
     "bounce fist oh / jump high grip joy / bounce fist joy / jump high grip joy / 2 close heart bliss / "
     "2 stand waveL hipR laugh"},
    {Girl, "match_win_002", kCheer,
     "stepL clap joy / pivot side joy / 2 pivot spin:360 top joy / 2 squat fist joy / "
     "2 stand highL hipR laugh"},
    {Boy, "win_01", kCheer,
     "bounce fist oh / star high grip joy / squat fist joy / star high grip joy / 2 stepL topL gripL hipR "
     "joy / "
     "2 stand hipR fistL laugh"},
    {Boy, "win_02", kCheer,
     "kneeL fist joy / kneeR fist joy / tuck fist joy / squat fist laugh / 2 lungeL topL gripL hipR joy / "
     "2 stand topL gripL hipR laugh"},
    {Girl, "match_win_pose01", kPose,
     "step highL hipR laugh / 3 step highL hipR wink / 4 stand highL hipR laugh"},
    {Girl, "match_win_pose02", kPose, "close cheek joy / 3 close cheek tiltR joy / 4 stand heart laugh"},
    {Girl, "match_win_pose03", kPose,
     "kneeR top joy / 2 kneeR top joy / 2 stepL hip laugh / 3 stand hip laugh"},
    {Boy, "win_pose01", kPose,
     "step topL gripL hipR laugh / 3 step topL gripL hipR wink / 4 stand topL gripL hipR laugh"},
    {Boy, "win_pose02", kPose, "squat folded proud / 3 squat folded proud wink / 4 stand folded laugh"},
    {Boy, "win_pose03", kPose, "lunge dabL down / 3 lunge dabL down joy / 4 stand thumb laugh"},
    {Girl, "match_pose01", kPose,
     "step highL hipR laugh / 3 step highL hipR joy / 2 shiftR hip wink / 2 stand"},
    {Girl, "match_pose02", kPose,
     "tapR cheekL hipR tiltL laugh / 3 tapR cheekL hipR tiltL wink / 2 stand / 2 stand"},
    {Girl, "match_pose03", kPose,
     "flickL high joy / 2 flickL high joy lookL / 3 close heart bliss / 2 stand"},

    // Losing is a joke with a thing on the head: surprised, they feel for it, laugh about it, shrug and wave.
    {Both, "match_lose01", kGesture,
     "1 even cheek oh / 1 even cheek oh up / 1.5 shiftR earR hipL oh up / 1.5 shiftR ear tiltR laugh / "
     "1 bounce ear joy / 2 shiftL shrug tiltL laugh / 2 shiftL thumbL hipR joy / 2 shiftL thumbL hipR laugh "
     "/ "
     "2 stand laugh"},
    {Girl, "match_lose01_tao", kGesture, "2 even mouthR oh / 3 shiftR mouthR lookL laugh / 3 stand laugh"},
    {Girl, "match_lose02", kGesture,
     "1 even cheek oh / 2 even cheek oh tiltL / 1.5 stand shrug laugh / 1.5 stand heart bliss / "
     "1 stand laugh"},
    {Girl, "match_lose03", kGesture,
     "1 even cheek oh / 1 even cheek oh up / 1.5 shiftL earL oh up / 1.5 shiftL ear tiltL laugh / "
     "1 bounce mouthR joy / 2 shiftR shrug tiltR laugh / 2 shiftR waveL hipR joy / 2 shiftR waveL hipR laugh "
     "/ 2 stand laugh"},

    // Teasing the other crew, never nastily.
    {Both, "match_provocation", kGesture,
     "1 step pointR hipL laugh / 2 step pointR hipL wink / 1 stepR folded proud / "
     "2 stepR folded proud lookR / 2 stand"},
    {Both, "match_provocation01", kGesture,
     "1 swayL openR hipL laugh / 1 swayR openR hipL / 1 swayL openR hipL laugh / 1 swayR thumbR hipL / "
     "2 stepL thumbR hipL wink / 2 stand"},
    {Both, "match_provocation02", kGesture,
     "1.5 shiftL folded proud / 2 shiftR folded proud tiltR wink / 1.5 shiftL shrug laugh / "
     "1 shiftL shrug laugh tiltL / 2 stand"},
    {Both, "match_provocation03", kDance,
     "1 squat roll / 1 squat rollR laugh / 1 stepL pointL hipR laugh / 2 stepL pointL hipR wink / "
     "1 closeL hip proud / 2 stand"},
    {Boy, "match_provocation04", kGesture,
     "1 stepL cheekL hipR oh / 2 stepL earL hipR lookL tiltL laugh / 1 lungeR fist laugh / "
     "2 lungeR fist wink / 2 stand"},

    // Photographs.
    {Boy, "photo_01", kPose, "step thumbR hipL laugh / 3 step thumbR hipL wink / 2 stand hip / 2 stand"},
    {Boy, "photo_02", kPose,
     "stepR topR aimR hipL laugh / 3 stepR topR aimR hipL joy / 2 shiftL folded proud / 2 stand"},
    {Boy, "photo_03", kPose, "wide folded proud / 3 wide folded proud lookL / 2 stand laugh / 2 stand"},
    {Boy, "photo_04", kPose, "lungeL dabL down / 3 lungeL dabL down / 2 stand thumb joy / 2 stand"},

    // The hair and make-up salon.
    {Girl, "salon_standby_01", kIdle, "4 shiftR glanceR belly / 4 stand glanceL belly / 4 stand"},
    {Girl, "salon_standby_02", kIdle, "4 shiftL tiltR rear / 4 shiftR tiltL rear laugh / 4 stand"},
    {Girl, "salon_smile", kGesture,
     "1.5 stand cheek tiltL laugh / 2.5 stand cheek tiltR joy / 2 stand laugh / 2 stand"},
    {Girl, "salon_mirror_01", kGesture,
     "2 shiftL earL lookL / 2 shiftL earL lookL tiltL laugh / 2 shiftR earR lookR / 2 stand"},
    {Girl, "salon_mirror_02", kGesture,
     "2 ahead chinR lookR bend / 3 ahead chinR lookL wink / 1 stand laugh / 2 stand"},
    {Girl, "salon_win", kCheer,
     "bounce clap joy / pivot side joy / 2 pivot spin:360 heart bliss / 2 stepL highL hipR laugh / "
     "2 stand laugh"},

    // Close to the camera, while colour is put on the face: the head hardly moves.
    {Both, "face_standby", kStill, "from even / 5 even"},
    {Both, "face_stop", kStill, "from even / 4 even"},
    // What was put on is liked: a look into the mirror, then a wink or a laugh that shows the lids.
    {Both, "face_like_01", kMien,
     "from even / 0.5 even oh / 1 even glanceL laugh / 1.5 even wink tiltL / 1 even laugh"},
    {Both, "face_like_02", kMien,
     "from even / 0.5 even oh / 1 even glanceR laugh / 1.5 even joy tiltR / 1 even laugh"},
    // The same with the lips closed, for what is on them.
    {Both, "face_like_lips", kMien,
     "from even / 0.5 even glanceL / 1 even glanceR up / 1.5 even bliss tiltL / 1 even"},
    // Both for a face that a finger may be on its way to: it stays where it is.
    {Both, "face_like_even", kStill, "from even / 0.5 even oh / 1 even laugh / 1.5 even wink / 1 even laugh"},
    {Both, "face_like_lips_even", kStill, "from even / 0.5 even / 1.5 even bliss / 1 even"},
    {Both, "face_relief", kMien,
     "from even bliss / 0.75 even bliss up / 1.5 even joy tiltL / 1.25 even laugh tiltR / 0.75 even"},
    {Both, "face_see", kFace, "from even / 2 even glanceL / 2 even glanceR laugh / 2 even"},
    {Both, "face_look", kFace,
     "from even / 1.5 even lookL / 2 even lookL laugh / 2 even lookR / 1 even lookR / 1.5 even"},
    {Both, "face_hi", kFace,
     "from even / 1.5 even greetR laugh tiltR / 3 even greetR laugh tiltL / 1.5 even"},
    {Both, "face_sing", kTalk,
     "from even / 1 shiftL tiltL mouthR talk / 1 shiftR tiltR mouthR talk / 1 shiftL tiltL mouthR talk / "
     "1 shiftR tiltR mouthR talk / 2 even mouthR up bliss / 2 even"},
    {Both, "face_no", kGesture,
     "from even / 1 even lookL sad / 1 even lookR sad / 1 even lookL sad / 1 even"},
    {Both, "face_nod", kGesture,
     "from even / 0.75 even nod laugh / 0.75 even / 0.75 even nod laugh / 0.75 even / 1 even"},
    {Both, "face_pain", kGesture,
     "from even / 0.5 even ouch up / 1.5 even ouch cheek tiltL / 1 even sad tiltR / 1 even"},
    {Both, "face_perfume", kFace,
     "from even bliss / 1.5 even bliss up / 2.5 even bliss up tiltL / 1 even laugh / 1 even"},
    {Girl, "face_happylook", kFace,
     "from even / 1 even joy tiltL / 2 even joy tiltR / 1 even laugh / 1 even"},
    {Girl, "face_expression01", kFace, "from even / 0.5 even oh cheek / 2 even oh cheek / 1.5 even"},
    {Girl, "face_expression02", kFace, "from even / 1 even wink tiltL / 1.5 even wink tiltL / 1.5 even"},
    {Girl, "face_expression03", kFace, "from even / 1 even joy heart / 2 even joy heart tiltR / 1 even"},
    {Girl, "face_zhengmian", kFace, "from even / 2 even / 2 even / 2 even"},
    {Boy, "face_zhengmian_down", kFace, "from even / 2 even nod", false, "face_zhengmian"},
    {Boy, "face_zhengmian_up", kFace, "from even nod / 2 even", false, "face_zhengmian"},
    {Girl, "face_eyeblack_left_V01", kFace, "from even / 1.5 even lookR / 3 even lookR / 1.5 even"},
    {Girl, "face_eyeblack_right_V01", kFace, "from even / 1.5 even lookL / 3 even lookL / 1.5 even"},
    {Girl, "face_open_eye_V03_close", kStill, "from even / 0.3 even bliss / 1 even bliss", false,
     "face_open_eye_V03"},
    {Girl, "face_open_eye_V03_open", kStill, "from even bliss / 0.3 even / 1 even", false,
     "face_open_eye_V03"},
    {Boy, "face_openeye_close", kStill, "from even / 0.3 even bliss / 1 even bliss", false, "face_openeye"},
    {Boy, "face_openeye_open", kStill, "from even bliss / 0.3 even / 1 even", false, "face_openeye"},
    {Girl, "face_close_eye", kStill, "from even / 0.3 even bliss / 1 even bliss"},
    {Girl, "face_open_eye", kStill, "from even bliss / 0.3 even / 1 even"},

    // The clinic, on its chair. Patients begin each treatment as they wait, but without a worry: tools help.
    // These stay until the clip ends, so whoever has one on the body keeps still for it until then.
    {Both, "clinic_standby01", kPatient, "from ache belly sad / 4 ache belly sad tiltL / 4 ache belly sad"},
    {Both, "clinic_standby02", kPatient,
     "from ache belly sad / 1.5 ache belly ouch up / 0.5 ache mouthR ouch bend / 1 ache mouthR ouch / "
     "0.5 ache mouthR ouch bend / 2 ache belly sad tiltR / 2.5 ache belly sad"},
    // Wounds stay where they are, so it differs by its face only.
    {Both, "clinic_better", kPatient,
     "from ache belly bliss / 0.5 ache belly / 3.5 ache belly tiltL / 0.5 ache belly bliss / 3.5 ache belly"},
    {Both, "clinic_smile", kPatient,
     "from ache belly / 0.75 sit thigh bliss up / 1.25 dangleL fist joy tiltL / 1.25 dangleR fist joy "
     "tiltR / "
     "2 dangleL thigh laugh / 2.75 ache belly"},
    {Both, "clinic_chiyao", kPatient,
     "from ache belly oh / 1 sit up oh thigh / 2 sit up oh thigh / 1 sit nod bliss thigh / "
     "2 dangleL thigh laugh"},
    {Both, "clinic_dazhen", kPatient,
     "from ache belly / 1 sit lowL thighR lookR / 2 sit lowL thighR proud lookR / "
     "1 sit lowL thighR bliss lookR / 2.5 dangleL lowL thighR laugh"},
    {Both, "clinic_echometer", kPatient,
     "from ache belly / 1 sit thigh proud / 2 sit thigh proud up oh / 1 sit thigh nod bliss / "
     "2 sit thigh proud up oh"},
    {Both, "clinic_icebag", kPatient,
     "from ache belly oh / 1 sit collar oh / 0.5 sit collar ouch twistL / 0.5 sit collar ouch twistR / "
     "0.5 sit collar ouch twistL / 0.5 sit collar ouch / 3 sit thigh bliss tiltL / 2 ache belly"},
    {Both, "clinic_penwu", kPatient,
     "from ache belly / 1 sit lowL thighR lookL oh / 2 sit low lookL bliss / 2 sit low lookR bliss / "
     "1 dangleL thigh laugh / 2 ache belly"},
    // The head keeps still, so that the thermometer stays between the lips.
    {Both, "clinic_thermometer", kPatient,
     "from ache belly oh / 1 sit oh thigh / 1 sit thigh / 4.5 sit thigh"},
    {Both, "clinic_shengli", kCheer,
     "from ache belly / sit fist oh / dangleL high joy / dangleR fist joy / dangleL high grip joy / "
     "2 dangleR topL hipR joy / 2 sit thigh laugh"},
    {Both, "clinic_ok", kCheer,
     "from sit thigh laugh / sit clap laugh / 1 dangleL thumb laugh / 3 dangleL thumb wink / "
     "1 dangleR heart joy / 2 sit thigh laugh"},
    {Both, "clinic_ok_stand", kGroove,
     "from sit thigh laugh / 2 dangleL thigh laugh / 2 dangleR thigh joy tiltR / 2 dangleL clap laugh / "
     "2 sit thigh laugh",
     true},

    // The camera comes down to the stage.
    {Camera, "dance_start", kStill, ""},

    // People in the audience.
    {Crowd, "body_01", kGroove,
     "swayL clap laugh / swayR clap laugh / swayL clap joy / swayR clap laugh / swayL clap laugh / "
     "swayR clap joy / swayL clap laugh / stand"},
    {Crowd, "body_02", kGroove, "2 swayL top laugh / 2 swayR top laugh / 2 swayL top joy / 2 stand"},
    {Crowd, "body_03", kCheer,
     "bounce fist laugh / jump high joy / bounce fist laugh / jump high joy / bounce clap laugh / "
     "bounce clap laugh / 2 stand"},
    {Crowd, "body_04", kGroove,
     "2 swayL waveR hipL laugh / 2 swayR waveR hipL laugh / 2 swayL waveR hipL joy / 2 stand"},
    {Crowd, "body_05", kDance,
     "stepL topR hipL laugh / closeL clap / stepR topL hipR laugh / closeR clap / stepL topR hipL joy / "
     "closeL clap / bounce high joy / stand"},
    {Crowd, "body_06", kCheer,
     "1 even cheek oh / 2 even cheek oh / 1 star high joy / 2 bounce clap joy / 2 stand laugh"},
};

}  // namespace

std::span<const Piece> Repertoire() {
  return kPieces;
}

}  // namespace art
