-- Rows of these two tables are only ever updated: what is not here is never saved.

-- The upgrade copies whole rows, so the order of the columns must stay.
CREATE TABLE state (state_id TEXT, state_data TEXT, state_sync INTEGER);
INSERT INTO state VALUES
  ('currencyState', '{}', 0),
  ('energyState', '{}', 0),
  ('inventoryState', '{}', 0),
  ('matchState', '{}', 0),
  ('progressState', '{}', 0),
  ('rateUsState', '{}', 0),
  ('rewardState', '{}', 0),
  ('settingsState', '{}', 0),
  ('socialState', '{}', 0),
  ('teamState', '{}', 0),
  ('mivoCurrencyState', '{}', 0),
  ('MivoRecordState', '{}', 0),
  ('mivoDressState', '{}', 0),
  ('GameRecordState', '{}', 0),
  ('GameRoleState', '{}', 0),
  ('GameCareerState', '{}', 0),
  ('CategoryRVData', '{}', 0),
  ('GameTimeRecordState', '{}', 0),
  ('GameCenterRecord', '{}', 0),
  ('GameCountryScoreState', '{}', 0),
  ('GameVideoState', '{}', 0);

CREATE TABLE sync_info (sync_info_key TEXT, sync_info_value TEXT);
INSERT INTO sync_info VALUES
  ('token', ''),
  ('playerId', ''),
  ('lastStateUpdate', '2015-01-01T12:00:00Z'),
  ('lastConfigUpdate', '2015-01-01T12:00:00Z'),
  ('lastSharedStateUpdate', '2015-01-01T12:00:00Z'),
  ('maxProgress', '0'),
  ('createdDate', ''),
  ('configVersion', '1.0');
