// Buttons that mean the same on every screen, or that a screen tells apart by number. All others have a text
// key.
#pragma once

#include <boost/describe/enum.hpp>

enum class MivoUIButtonID {
  None = 0,
  Common_Back = 1,
  Common_Ok = 2,
  Common_Complete = 3,
  Common_Next = 4,
  Popup_Close = 100,
  Photo_SwitchToCamera = 201,
  Photo_ChangeCamera = 202,
  Photo_SwitchToImageBg = 203,
  Photo_PickImageByAlbum = 204,
  Photo_ScreenShot = 205,
  Photo_ParticleEffect = 206,
  Photo_ChangeRole = 207,
  Photo_SavePhoto = 208,
  Photo_Share = 209
};
BOOST_DESCRIBE_ENUM(MivoUIButtonID, None, Common_Back, Common_Ok, Common_Complete, Common_Next, Popup_Close,
                    Photo_SwitchToCamera, Photo_ChangeCamera, Photo_SwitchToImageBg, Photo_PickImageByAlbum,
                    Photo_ScreenShot, Photo_ParticleEffect, Photo_ChangeRole, Photo_SavePhoto, Photo_Share)
