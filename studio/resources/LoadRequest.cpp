/*
 * Drives requests to their end, one MoveNext per step. While LoadTick says there is more to do the
 * caller comes back; on the last step the result is taken, the error is settled and the callbacks
 * are raised. A group passes each step on to its current inner request, collects the errors and
 * then asks for the next one.
 */
#include "studio/resources/LoadRequest.h"

#include "engine/core/Log.h"

namespace Tamsel {

Routine LoadRequest::Run(std::shared_ptr<LoadRequest> request) {
  while (request && request->MoveNext()) co_await NextFrame();
}

bool LoadRequest::MoveNext() {
  if (!LoadTick()) return true;
  // Set before the callbacks are raised, so that they see the request as done; a callback added
  // from inside one is then called at once.
  isDone_ = true;
  // The general text only stands in when LoadFinish failed without leaving an error of its own.
  if (!LoadFinish() && error_.empty()) error_ = "load finish [failed].";
  ResourceDebug::Log("{0}->MoveNext: load finish: error [{1}]", ClassName(*this), error_);
  completed_.Raise(this);
  return false;
}

void LoadRequest::AddCompleted(Completed callback) {
  if (isDone_) {
    callback(this);
  } else {
    completed_.Add(std::move(callback));
  }
}

bool ResourceLoadRequest::LoadFinish() {
  asset_ = job_->Asset();
  return asset_ != nullptr;
}

// ---- Groups

void GroupRequest::ProvideNextRequest() {
  current_ = nullptr;
  // The index starts at -1, so the first call asks for 0. With a count of 0 nothing is current,
  // and the first tick ends the group.
  while (!current_ && ++index_ < count_) {
    current_ = Provide(index_);
    if (current_) continue;
    ResourceDebug::Log(
        "{0}-ProvideNextRequest: get null request from provider [{1}], maybe already loaded, skipped ...",
        ClassName(*this), index_);
  }
  if (!current_) ResourceDebug::Log("{0}-ProvideNextRequest: all requests be provided.", ClassName(*this));
}

float GroupRequest::RequestProgress() const {
  // With 4 requests, index 1 and the current one half done: (0.5 + 1) / 4 = 0.375.
  return current_ ? (current_->Progress() + static_cast<float>(index_)) / static_cast<float>(count_) : 1;
}

bool GroupRequest::LoadTick() {
  if (!current_) return true;
  if (current_->MoveNext()) {
    ResourceDebug::Log("{0}->LoadTick: index [{1}] - progress [{2}]", ClassName(*this), index_,
                       current_->Progress());
    return false;
  }
  ResourceDebug::Log("{0}->LoadTick: finish index [{1}]: - progress [{2}], error [{3}]", ClassName(*this),
                     index_, current_->Progress(), current_->Error());
  if (current_->HasError()) SetError(Format("{0}{1}: error [{2}].\n", Error(), index_, current_->Error()));
  ProvideNextRequest();
  // False even after the last request: the next tick finds none current and ends the group.
  return false;
}

bool GroupRequest::LoadFinish() {
  ResourceDebug::Log("{0}-LoadFinish: error [{1}]", ClassName(*this), Error());
  return true;
}

void GroupRequest::Abort() {
  if (current_) current_->Abort();
  current_ = nullptr;
}

// ---- What only the phone's store could fetch

ResourceODRRequest::ResourceODRRequest(const std::vector<std::string>& tags) {
  SetError("this platform NOT be supported.");
  engine::Log::Error(Format("{0}->New: tags [{1}], isVirtual [{2}], error [{3}]", "ResourceODRRequest",
                            tags.empty() ? "" : tags.front(), false, Error()));
}

}  // namespace Tamsel
