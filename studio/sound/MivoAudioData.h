// The table from a sound's number to its names. The game binds its own as IMivoAudioData.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/injection/Inject.h"
#include "studio/sound/MivoAudioID.h"
#include "studio/Studio.h"

namespace Tamsel {

class IMivoAudioData {
 public:
  virtual ~IMivoAudioData() = default;
  virtual void InitAudioDatas() = 0;
  // One of the sound's variants by chance; empty when it has none.
  virtual std::string GetAudioName(MivoAudioID audioId) = 0;
  // All of them.
  virtual std::vector<std::string> GetAudioNames(MivoAudioID audioId) = 0;
};

class MivoAudioBaseData : public Injectable, public IMivoAudioData {
 public:
  void Made() override { InitAudioDatas(); }
  std::string GetAudioName(MivoAudioID audioId) override;
  std::vector<std::string> GetAudioNames(MivoAudioID audioId) override;

 protected:
  // A second list for the same sound is refused.
  void AddAudioData(MivoAudioID audioId, std::vector<std::string> names);

 private:
  std::map<MivoAudioID, std::vector<std::string>> names_;
};

// In the game's table. Empty while there is none.
std::string NameOf(MivoAudioID audioId);

}  // namespace Tamsel
