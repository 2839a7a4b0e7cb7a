-- The columns carry their table's name: the game builds its statements from it.

-- Raise this number with every change of any table: a player's file with a lower one takes over the new content.
CREATE TABLE db_version (db_version_version INTEGER);
INSERT INTO db_version VALUES (1);

-- Configs: one JSON record a row.
CREATE TABLE tovo_config (tovo_config_id TEXT PRIMARY KEY, tovo_config_data TEXT);
CREATE TABLE general_parameter_config (general_parameter_config_id TEXT PRIMARY KEY, general_parameter_config_data TEXT);
CREATE TABLE item_config (item_config_id TEXT PRIMARY KEY, item_config_data TEXT);
CREATE TABLE item_group_config (item_group_config_id TEXT PRIMARY KEY, item_group_config_data TEXT);
CREATE TABLE event_config (event_config_id TEXT PRIMARY KEY, event_config_data TEXT);
CREATE TABLE reward_config (reward_config_id TEXT PRIMARY KEY, reward_config_data TEXT);
CREATE TABLE reward_item_config (reward_item_config_id TEXT PRIMARY KEY, reward_item_config_data TEXT);
CREATE TABLE collectible_config (collectible_config_id TEXT PRIMARY KEY, collectible_config_data TEXT);
CREATE TABLE category_config (category_config_id TEXT PRIMARY KEY, category_config_data TEXT);
CREATE TABLE rank_config (rank_config_id TEXT PRIMARY KEY, rank_config_data TEXT);
CREATE TABLE leaderboard_config (leaderboard_config_id TEXT PRIMARY KEY, leaderboard_config_data TEXT);
CREATE TABLE achievement_config (achievement_config_id TEXT PRIMARY KEY, achievement_config_data TEXT);
CREATE TABLE text_config (text_config_id TEXT PRIMARY KEY, text_config_data TEXT);

-- States that the game server has as well: empty until the player meets others or plays levels.
CREATE TABLE event_state (event_state_id TEXT, event_state_data TEXT, event_state_sync INTEGER);
CREATE TABLE level_state (level_state_id TEXT, level_state_data TEXT, level_state_sync INTEGER);
CREATE TABLE relationship_state (relationship_state_id TEXT, relationship_state_data TEXT, relationship_state_sync INTEGER);
CREATE TABLE relationship_score_state (relationship_score_state_id TEXT, relationship_score_state_data TEXT, relationship_score_state_sync INTEGER);
CREATE TABLE request_state (request_state_id TEXT, request_state_data TEXT, request_state_sync INTEGER);
