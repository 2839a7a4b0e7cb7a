// The scenes of the game. Their names also name the player's counters and the map's buttons.
#pragma once

#include <boost/describe/enum.hpp>

enum class MivoSceneID {
  None,
  CoverPage,
  Map,
  Contest,
  Clinic,
  DressUp,
  Makeup,
  Photo,
  Spa,
  NailSalon,
  HairSalon,
  DanceStudio,
  Gym,
  TeamClub,
  Intro
};
BOOST_DESCRIBE_ENUM(MivoSceneID, None, CoverPage, Map, Contest, Clinic, DressUp, Makeup, Photo, Spa,
                    NailSalon, HairSalon, DanceStudio, Gym, TeamClub, Intro)
