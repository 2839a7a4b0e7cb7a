-- Whoever has played before, on this machine too, gets a change here only with a higher db_version: see tables.sql.

-- The row in which the injection container finds its bindings, each {"Bind", "To", "Options"}. A contract that it
-- leaves out gets a provider that does nothing.
INSERT INTO tovo_config VALUES ('Bindings', '{"id":"Bindings","bindings":[
  {"Bind":"Orvane.IHalvoCoreInitializer","To":"Orvane.HalvoCoreInitializer","Options":["ToSingleton","CrossContext"]},
  {"Bind":"Orvane.IHalvoCoreServices","To":"Orvane.HalvoCoreServices","Options":["ToSingleton","CrossContext"]},
  {"Bind":"Orvane.ILocationManager","To":"Orvane.Publishing.HalvoLocationManagerProvider","Options":["ToSingleton","CrossContext"]},
  {"Bind":"Orvane.IRewardedAds","To":"Orvane.Publishing.HalvoRewardedAdsProvider","Options":["ToSingleton","CrossContext"]},
  {"Bind":"Orvane.IBannerAds","To":"Orvane.Publishing.HalvoBannerAdsProvider","Options":["ToSingleton","CrossContext"]},
  {"Bind":"Orvane.IShareService","To":"Orvane.ShareService","Options":["ToSingleton","CrossContext"]},
  {"Bind":"Orvane.IAppInfo","To":"Orvane.AppInfoService","Options":["ToSingleton","CrossContext"]}]}');

-- A gift once a day. The ticker counts down to it from the start.
INSERT INTO reward_config VALUES
  ('gifts', '{"id":"gifts","rewardType":2,"delayType":0,"delays":[24]}');
INSERT INTO reward_item_config VALUES
  ('gift_soft', '{"id":"gift_soft","weight":1,"rewardConfigId":"gifts","index":0,
                  "rewards":[{"type":0,"key":"soft","value":50}]}');

-- Each achievement has three steps.
INSERT INTO achievement_config
SELECT name.column1 || '_' || step.column1,
       json_object('id', name.column1 || '_' || step.column1,
                   'name', 'achievement_' || name.column1 || '_' || step.column1,
                   'achievementId', 'dance.' || name.column1 || '.' || step.column2, 'store', 'all')
FROM (VALUES ('fitnessfreak'), ('fashionista'), ('dreamteam'), ('choreographystar'), ('makeovermagician')) AS name,
     (VALUES ('i', 1), ('ii', 2), ('iii', 3)) AS step;

-- Values that can be tuned without a new build: name, type, value, note.
INSERT INTO general_parameter_config
SELECT column1, json_object('id', column1, 'type', column2, 'value', column3, 'description', column4) FROM (VALUES
  ('ShowSessionStartOnFirstSession', 'bool', 'true', 'Whether the very first session begins with an ad'),
  ('SessionStartTimeOut', 'float', '10', 'Seconds to wait for that ad'),
  ('RelationsScoreRequestInterval', 'float', '1', 'Hours between two requests of the friends'' scores'),
  ('RequestExpirationTime', 'int', '72', 'Hours until a request to a friend expires'),
  ('EnergySystemMaxCharge', 'int', '5', 'The most energy that charges by itself'),
  ('EnergySystemRechargeTime', 'string', '300', 'Seconds for one unit of energy; read as a text'),
  ('TeamsResetTime', 'string', '00:00:00', 'Time of day, UTC, at which team scores start anew'),
  ('NetworkCheckUrl', 'string', '', 'Another address for the network check'),
  ('ShareSubject', 'string', 'Dance with me!', 'Of a shared message, like the next two'),
  ('ShareBodyText', 'string', 'Look at my new outfit and my dance moves!', ''),
  ('ShareHeadLine', 'string', 'Share with your friends', ''),
  ('iOSAppStoreUrl', 'string', '', 'The store page that a shared message leads to'),
  ('GooglePlayAppStoreUrl', 'string', '', 'The same for other devices'),
  ('TovoAdminEmail', 'string', 'support@example.com', 'Gets the log reports'),
  ('InviteMessage', 'string', 'Invite friends to play together!', 'Texts of the requests to friends'),
  ('InviteTitle', 'string', 'Invite friends', ''),
  ('SendGiftMessage', 'string', 'Send gift to friends!', ''),
  ('SendGiftTitle', 'string', 'Send gift', ''),
  ('AskForHelpMessage', 'string', 'Ask your friends for lives!', ''),
  ('AskForHelpTitle', 'string', 'Ask friends', '')
);
