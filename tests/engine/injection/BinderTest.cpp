#include "engine/injection/Binder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>

#include "engine/injection/Signal.h"

namespace engine {
namespace {

using testing::AllOf;
using testing::HasSubstr;

enum class Slot { Left, Right };
BOOST_DESCRIBE_ENUM(Slot, Left, Right)

class IStore {
 public:
  virtual ~IStore() = default;
  virtual int Price() const = 0;
};

class Wallet : public Injectable {};

class Store : public Injectable, public IStore {
 public:
  Inject<Wallet> wallet{this};
  int injections = 0;

  int Price() const override { return 7; }
  void OnInjected() override {
    // Members are there before this runs.
    if (wallet) ++injections;
  }
};

// Two that need each other; the first one needs a store as well.
class Bank;
class Customer : public Injectable {
 public:
  Inject<Bank> bank{this};
  Inject<IStore> store{this};
};
class Bank : public Injectable {
 public:
  Inject<Customer> customer{this};
};

// The message of what the action throws.
template <class Error>
std::string Caught(const std::function<void()>& action) {
  try {
    action();
  } catch (const Error& error) {
    return error.what();
  }
  ADD_FAILURE() << "nothing was thrown";
  return "";
}

// Two contexts' binders over a shared one.
struct Binders : testing::Test {
  std::shared_ptr<Binder> shared = std::make_shared<Binder>();
  Binder one{shared}, two{shared};
};

TEST_F(Binders, ABindingDecidesHowManyObjectsThereAre) {
  one.Bind<Wallet>();
  EXPECT_NE(one.Get<Wallet>().Get(), one.Get<Wallet>().Get());

  one.Bind<IStore>().To<Store>().Singleton().Also<Store>();
  EXPECT_EQ(one.Get<IStore>().Get(), one.Get<Store>().Get());
  EXPECT_EQ(one.Get<IStore>()->Price(), 7);
  EXPECT_EQ(one.Get<Store>()->injections, 1);

  one.Bind<Store>("other").Singleton();
  EXPECT_NE(one.Get<Store>("other").Get(), one.Get<Store>().Get());
}

TEST_F(Binders, NamesAreTexts) {
  one.Bind<Wallet>(2).Singleton();
  one.Bind<Wallet>(Slot::Right).Singleton();
  one.Bind<Wallet>("").Singleton();
  EXPECT_EQ(one.Get<Wallet>("2").Get(), one.Get<Wallet>(2).Get());
  EXPECT_EQ(one.Get<Wallet>("Right").Get(), one.Get<Wallet>(Slot::Right).Get());
  EXPECT_EQ(one.Get<Wallet>().Get(), one.Get<Wallet>("").Get());
  EXPECT_FALSE(one.Find<Wallet>(Slot::Left));
}

TEST_F(Binders, OwnBindingsHideSharedOnes) {
  one.Bind<Wallet>().Singleton().CrossContext();
  const auto common = two.Get<Wallet>();
  EXPECT_EQ(common.Get(), one.Get<Wallet>().Get());

  two.Bind<Wallet>().Singleton();
  EXPECT_NE(two.Get<Wallet>().Get(), common.Get());
  two.Unbind<Wallet>();
  two.Unbind<Wallet>();  // the shared one stays
  EXPECT_EQ(two.Get<Wallet>().Get(), common.Get());
}

TEST_F(Binders, NeedsAreLookedUpWhereTheBindingWasMade) {
  one.Bind<Wallet>().Singleton();
  one.Bind<IStore>().To<Store>().Singleton().CrossContext();
  two.Bind<Wallet>().Singleton();
  const std::shared_ptr<Store> store =
      std::dynamic_pointer_cast<Store>(std::shared_ptr<IStore>(two.Get<IStore>()));
  EXPECT_EQ(store->wallet.Get(), one.Get<Wallet>().Get());
}

TEST_F(Binders, AKeyIsBoundOnce) {
  one.Bind<Wallet>().Singleton();
  const auto first = one.Get<Wallet>();
  EXPECT_THAT(Caught<BindingError>([&] { one.Bind<Wallet>(); }), HasSubstr("Wallet"));
  EXPECT_EQ(one.Get<Wallet>().Get(), first.Get());

  // What cannot be shared does not stay behind as an own binding that hides the shared one.
  two.Bind<Wallet>().Singleton().CrossContext();
  one.Unbind<Wallet>();
  EXPECT_THROW(one.Bind<Wallet>().CrossContext(), BindingError);
  EXPECT_EQ(one.Get<Wallet>().Get(), two.Get<Wallet>().Get());

  one.Bind<IStore>().To<Store>().Weak();
  const auto replacement = std::make_shared<Store>();
  one.Bind<IStore>().ToValue(replacement);
  EXPECT_EQ(one.Get<IStore>().Get(), replacement.get());
}

TEST_F(Binders, RebindingReplacesTheSharedBinding) {
  one.Bind<Wallet>().Singleton().CrossContext();
  one.Bind<Store>().Singleton();
  const auto store = one.Get<Store>();
  const Wallet* old = store->wallet.Get();

  two.Rebind<Wallet>().Singleton().CrossContext();
  EXPECT_NE(one.Get<Wallet>().Get(), old);
  EXPECT_EQ(one.Get<Wallet>().Get(), two.Get<Wallet>().Get());
  EXPECT_EQ(store->wallet.Get(), old);
}

TEST_F(Binders, TwoSingletonsMayNeedEachOther) {
  one.Bind<Customer>().Singleton();
  one.Bind<Bank>().Singleton();
  one.Bind<IStore>().To<Store>();
  one.Bind<Wallet>();
  const auto bank = one.Get<Bank>();
  EXPECT_EQ(bank->customer->bank.Get(), bank.Get());
  EXPECT_EQ(one.Get<Customer>().Get(), bank->customer.Get());
}

TEST_F(Binders, ABrokenSingletonIsForgottenWithAllThatGotIt) {
  one.Bind<Customer>().Singleton();
  one.Bind<Bank>().Singleton();
  one.Bind<Wallet>().Singleton();
  EXPECT_THAT(Caught<InjectionError>([&] { one.Get<Customer>(); }),
              AllOf(HasSubstr("IStore"), HasSubstr("Customer")));

  one.Bind<IStore>().To<Store>();
  const auto customer = one.Get<Customer>();
  EXPECT_TRUE(customer->store);
  // The bank of the first attempt knew a customer without a store.
  EXPECT_EQ(one.Get<Bank>()->customer.Get(), customer.Get());
}

TEST_F(Binders, AValueIsFilledOnceWhenItIsFirstAskedFor) {
  const auto store = std::make_shared<Store>();
  one.Bind<IStore>().ToValue(store);
  one.Bind<Store>().ToValue(store).CrossContext();
  EXPECT_THROW(one.Get<IStore>(), InjectionError);
  one.Bind<Wallet>();
  one.Get<IStore>();
  two.Get<Store>();
  one.Inject(*store);
  EXPECT_EQ(store->injections, 1);
}

TEST_F(Binders, AValueThatOthersOwnIsOnlyRemembered) {
  auto store = std::make_unique<Store>();
  one.Bind<Wallet>();
  one.Bind<IStore>().ToValue(*store);
  const auto found = one.Get<IStore>();
  EXPECT_EQ(found->Price(), 7);
  store.reset();
  EXPECT_FALSE(found);
  EXPECT_THROW(found->Price(), MissingObject);
  EXPECT_TRUE(one.Has<IStore>());
  EXPECT_FALSE(one.Find<IStore>());
  EXPECT_THROW(one.Get<IStore>(), InjectionError);
}

// Needs another of itself, again and again.
class Endless : public Injectable {
 public:
  Inject<Endless> next{this};
};

TEST_F(Binders, WhatCannotBeMadeIsAnError) {
  one.Bind<IStore>();
  EXPECT_THAT(Caught<InjectionError>([&] { one.Get<IStore>(); }), HasSubstr("IStore"));
  one.Bind<IStore>("by type").To(TypeOf<Wallet>());
  EXPECT_THAT(Caught<InjectionError>([&] { one.Get<IStore>("by type"); }), HasSubstr("Wallet"));
  one.Bind<Endless>();
  EXPECT_THAT(Caught<InjectionError>([&] { one.Get<Endless>(); }), HasSubstr("Endless"));
  EXPECT_THAT(Caught<InjectionError>([&] { one.Get<Wallet>("golden"); }), HasSubstr("Wallet \"golden\""));
  EXPECT_FALSE(one.Find<Wallet>());
}

TEST_F(Binders, ABinderThatEndsFreesObjectsThatNeedEachOther) {
  auto binder = std::make_unique<Binder>(shared);
  binder->Bind<Customer>().Singleton().CrossContext();
  binder->Bind<Bank>().Singleton();
  binder->Bind<IStore>().To<Store>();
  binder->Bind<Wallet>();
  const std::weak_ptr<Customer> customer = std::shared_ptr<Customer>(binder->Get<Customer>());
  const std::weak_ptr<Bank> bank = std::shared_ptr<Bank>(binder->Get<Bank>());
  // The list of objects to empty does not grow with those that are gone.
  for (int i = 0; i < 1000; ++i) binder->Get<IStore>();
  EXPECT_FALSE(customer.expired());
  binder.reset();
  EXPECT_TRUE(customer.expired());
  EXPECT_TRUE(bank.expired());
  EXPECT_FALSE(one.Has<Customer>());
}

// Acts when it is complete, and at its end.
class Busy : public Injectable {
 public:
  static inline std::function<void()> whenInjected;
  std::function<void()> atEnd;
  void OnInjected() override {
    std::exchange(whenInjected, [] {})();
  }
  ~Busy() override {
    if (atEnd) atEnd();
  }
};

TEST_F(Binders, WhatEndsWhileOthersAreMadeMayAskForMore) {
  one.Bind<Wallet>();
  one.Bind<Busy>();
  one.Bind<Busy>("unbound").Singleton();
  bool hasAsked = false;
  Busy::whenInjected = [&] {
    one.Get<Busy>("unbound")->atEnd = [&] { hasAsked = bool(one.Get<Wallet>()); };
    one.Unbind<Busy>("unbound");
  };
  one.Get<Busy>();
  EXPECT_TRUE(hasAsked);
}

TEST_F(Binders, ServersMayBindWhatIsAllowed) {
  Types::Add<IStore>("Test.IStore");
  Types::Add<Store, IStore>("Test.Store");
  Types::Add<Wallet>("Test.Wallet");
  Types::AddProvider<IStore, Store>();
  one.Bind<Wallet>().CrossContext();

  one.BindFromJson(
      R"([{"Bind": "Test.IStore", "To": "Test.Store", "Options": ["ToSingleton", "CrossContext"]}])");
  EXPECT_EQ(two.Get<IStore>().Get(), one.Get<IStore>().Get());
  EXPECT_EQ(two.Get<IStore>()->Price(), 7);
  two.BindFromJson(R"([{"Bind": "Test.IStore", "To": "Test.Store", "Options": null}])");
  EXPECT_NE(two.Get<IStore>().Get(), two.Get<IStore>().Get());
}

TEST_F(Binders, AServersBadBindingBindsNothing) {
  Types::Add<IStore>("Test.IStore");
  Types::Add<Store, IStore>("Test.Store");
  Types::Add<Wallet>("Test.Wallet");
  Types::AddProvider<IStore, Store>();
  const std::string good = R"({"Bind": "Test.IStore", "To": "Test.Store"})";
  const std::string noKey = "Attempted to consume a binding without a bind key.";
  struct {
    std::string binding, message;
  } cases[] = {
      {R"({"To": "Test.Store"})", noKey},
      {R"({"Bind": null, "To": "Test.Store"})", noKey},
      {R"({"Bind": "Test.IStore"})", "Test.IStore"},
      {R"({"Bind": "Test.Wallet", "To": "Test.Wallet"})", "Test.Wallet"},
      {R"({"Bind": "Nothing", "To": "Test.Store"})", "Nothing"},
      {R"({"Bind": "Test.IStore", "To": "Test.Store", "Options": ["Quickly"]})", "option"},
      {R"({"Bind": 3})", "text"},
      {good, "IStore"},  // twice
      {"", ""},
  };
  for (const auto& [binding, message] : cases) {
    SCOPED_TRACE(binding);
    EXPECT_THAT(Caught<BindingError>([&] { one.BindFromJson("[" + good + ", " + binding + "]"); }),
                HasSubstr(message));
    EXPECT_FALSE(one.Has<IStore>());
  }
}

}  // namespace
}  // namespace engine
