// The popup that lists the cases of a suite, each with its button, and colours them by how they went.
#pragma once

#include <memory>

#include "developer/TestSuite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "scenes-ui/AppModalHandle.h"
#include "scenes-ui/BaseModalView.h"

namespace Orvane {

// One case. The first label of its button shows what it does.
class TestCaseView : public MainView {
 public:
  void SetUp(std::shared_ptr<TestCase> testCase);
  void Members(MemberList& list) override;

 private:
  void RunTest();
  void ShowResult(TestCaseResult result);

  Ref<Button> actButton_;
  Ref<Image> resultImage_;
  Ref<Label> details_;
  std::shared_ptr<TestCase> testCase_;
};

class TestSuiteView : public BaseModalView, public IModalDataReceiver<std::shared_ptr<TestSuite>> {
 public:
  void SetData(std::shared_ptr<TestSuite> suite) override { suite_ = std::move(suite); }
  // Once for each showing, by itself when the popup has opened.
  void LoadTestCaseViews();
  void Members(MemberList& list) override;

 protected:
  void RegisterView() override { RegisterWithContextType(ViewType::MainView); }
  void OnModalOpenComplete() override;

 private:
  Ref<SceneObject> layout_;
  Ref<Button> closeButton_;
  std::shared_ptr<TestSuite> suite_;
};

}  // namespace Orvane
