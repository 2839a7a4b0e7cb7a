#include "online/UploadConfig.h"

#include "kernel/BindShared.h"
#include "kernel/ModelSignals.h"
#include "tests/data/DataTest.h"

namespace Orvane {
namespace {

class FakeSync : public ModelSyncService {
 public:
  Routine UploadConfig(std::shared_ptr<IConfigData> row) override {
    rows.push_back(row->GetId());
    co_await NextFrame();
  }
  std::vector<std::string> rows;
};

class UploadConfigTest : public DataTest {};

TEST_F(UploadConfigTest, SendsEveryRowInTableOrder) {
  Configure("text_config", {R"({"id":"b"})", R"({"id":"a"})"});
  const auto sync = std::make_shared<FakeSync>();
  binder->Bind<ModelSyncService>().ToValue(sync);
  binder->Bind<Binder>().ToValue(Ref<Binder>(*binder));
  binder->Bind<StartSignal>();
  binder->Bind<StartSceneSignal>();
  BindShared<ConnectionHandler, ModelSyncStartSignal, ModelSyncCompletedSignal, ConnectionDisconnectedSignal>(
      *binder);
  binder->Bind<Logger>().ToValue(Ref<Logger>(Log::Main()));
  auto view = SceneObject::Create("upload")->Add<UploadConfig>();
  binder->Inject(*view);
  view->UploadConfigModel(Get<TextConfigModel>());
  EXPECT_THAT(sync->rows, testing::ElementsAre("b", "a"));
}

}  // namespace
}  // namespace Orvane
