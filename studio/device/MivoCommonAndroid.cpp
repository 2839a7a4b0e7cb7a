/*
 * Asks a native plugin object, fetched anew for each call, about the phone's language and
 * installed apps; on other platforms the plugin isn't touched and the answers are "en-US" and
 * false.
 */
#include "studio/device/MivoCommonAndroid.h"

#include "engine/device/Application.h"
#include "engine/device/Native.h"
#include "engine/device/PhoneNames.h"

namespace {

bool IsAndroid() {
  return Application::Platform() == RuntimePlatform::Android;
}

NativeObject Plugin() {
  return Native::FindClass(PhoneNames::kCommon).CallStatic<NativeObject>("instance");
}

}  // namespace

std::string MivoCommonAndroid::GetCurrentLanguage() {
  return IsAndroid() ? Plugin().Call<std::string>("getCurrentLanguage") : "en-US";
}

bool MivoCommonAndroid::IsAppInstalled(const std::string& packageName) {
  return IsAndroid() && Plugin().Call<bool>("isAppInstalled", packageName);
}
