// Tests that a developer runs by hand, on the phone itself, where real servers and real ads answer. A suite
// adds its cases once its members are filled:
//
//   void StoreTestSuite::OnInjected() {
//     AddTest([this](const Report& report) { report(TestCaseResult::Create(...)); }, "Buy", "A hat");
//   }
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/injection/Binder.h"
#include "engine/injection/Inject.h"
#include "foundation/Foundation.h"

namespace Orvane {

enum class TestCaseResultCode {
  Success,
  Failure,
  CannotArrange,  // something that the test needs is not there: it did not run
  Inconclusive    // whoever looks at the screen has to judge
};

struct TestCaseResult {
  TestCaseResultCode Result = TestCaseResultCode::Success;
  std::string Details;

  static TestCaseResult Create(TestCaseResultCode result, std::string details) {
    return {result, std::move(details)};
  }
  static TestCaseResult CreateFromCondition(bool success, std::string successDetails,
                                            std::string failureDetails);
};

// Reports as soon as it knows how it went: at once, later or never.
using TestAction = std::function<void(const Callback<TestCaseResult>& report)>;

struct TestPrecondition {
  std::function<bool()> preCondition;
  std::string notMetDetails;

  static TestPrecondition Create(std::function<bool()> preCondition, std::string details) {
    return {std::move(preCondition), std::move(details)};
  }
};

class TestCase : public Object {
 public:
  TestAction Test;
  std::string Description;  // on its button
  std::string Details;
  std::vector<TestPrecondition> preconditions;  // asked in this order

  // Reports instead of the test when something is missing.
  void Run(const Callback<TestCaseResult>& report) const;
};

class TestSuite : public Injectable {
 public:
  using Report = Callback<TestCaseResult>;

  const std::vector<std::shared_ptr<TestCase>>& Tests() const { return tests_; }

  void AddTest(TestAction test, std::string description, std::string details,
               std::vector<TestPrecondition> preconditions = {});
  // What is asked for is decided now, once for all runs.
  void AddTest(TestAction test, std::string description, std::string details, bool isPreconditionMet,
               std::string preconditionDescription);
  void AddTest(std::shared_ptr<TestCase> testCase) { tests_.push_back(std::move(testCase)); }

 protected:
  Inject<Binder> injector_{this};
  Inject<Logger> logger_{this};

 private:
  std::vector<std::shared_ptr<TestCase>> tests_;
};

}  // namespace Orvane
