#include "engine/device/PhoneWords.h"

#include <algorithm>
#include <iterator>
#include <string>

#include "engine/device/Application.h"

namespace engine {
namespace {

constexpr std::string_view kLanguages[] = {
    "English", "ChineseSimplified", "ChineseTraditional", "Japanese", "Korean", "Russian", "French", "German",
    "Italian", "Spanish",           "Portuguese"};
constexpr std::string_view kWords[][std::size(kLanguages)] = {
    {"Thank you!", "谢谢！", "謝謝！", "ありがとう！", "감사합니다!", "Спасибо!", "Merci !", "Danke!",
     "Grazie!", "¡Gracias!", "Obrigado!"},
    {"This game may use", "允许此游戏使用", "允許此遊戲使用", "このゲームに許可", "이 게임에 허용",
     "Доступ для игры", "Ce jeu peut utiliser", "Das Spiel darf nutzen", "Il gioco può usare",
     "Este juego puede usar", "Este jogo pode usar"},
    {"Camera", "相机", "相機", "カメラ", "카메라", "Камера", "Appareil photo", "Kamera", "Fotocamera",
     "Cámara", "Câmera"},
    {"Pictures", "照片", "照片", "写真", "사진", "Фотографии", "Photos", "Fotos", "Foto", "Fotos", "Fotos"},
    {"Choose a picture", "选择照片", "選擇照片", "写真を選んでね", "사진을 골라요", "Выбери фото",
     "Choisis une photo", "Wähle ein Foto", "Scegli una foto", "Elige una foto", "Escolha uma foto"},
    {"Share", "分享", "分享", "シェア", "공유", "Поделиться", "Partager", "Teilen", "Condividi", "Compartir",
     "Compartilhar"},
    {"Open", "打开", "開啟", "開く", "열기", "Открыть", "Ouvrir", "Öffnen", "Apri", "Abrir", "Abrir"},
    {"No pictures yet", "还没有照片", "還沒有照片", "写真がありません", "사진이 없어요",
     "Фотографий пока нет", "Pas encore de photos", "Noch keine Fotos", "Ancora nessuna foto",
     "Aún no hay fotos", "Ainda não há fotos"},
    {"There is no games account here", "此设备没有游戏账户", "此裝置沒有遊戲帳戶",
     "ゲームアカウントがありません", "게임 계정이 없어요", "Здесь нет игрового аккаунта",
     "Pas de compte de jeux ici", "Hier gibt es kein Spielkonto", "Qui non c'è un account giochi",
     "Aquí no hay cuenta de juegos", "Não há conta de jogos aqui"},
    {"This game is in no shop yet", "此游戏尚未上架", "此遊戲尚未上架", "ストアにはまだありません",
     "아직 스토어에 없어요", "Игры пока нет в магазине", "Ce jeu n'est pas encore en boutique",
     "Das Spiel ist noch in keinem Shop", "Il gioco non è ancora nello store",
     "El juego aún no está en la tienda", "O jogo ainda não está na loja"},
};
static_assert(std::all_of(std::begin(kWords), std::end(kWords),
                          [](const auto& row) { return !std::end(row)[-1].empty(); }),
              "a row lacks a language");

}  // namespace

std::string_view PhoneWords(std::string_view english) {
  const auto language = std::find(std::begin(kLanguages), std::end(kLanguages), Application::Language());
  const auto column = language == std::end(kLanguages) ? 0 : std::distance(std::begin(kLanguages), language);
  for (const auto& row : kWords) {
    if (row[0] == english) return row[column];
  }
  return english;
}

}  // namespace engine
