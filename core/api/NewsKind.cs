namespace Vantrel.Core;

/// <summary>Celebrations and news that a server has for a manager, wherever he is. The game shows each in its own way.</summary>
public static class NewsKind
{
    public const string
        LevelUp = "MANAGER_LEVEL_UP", LoginReward = "DAILY_LOGIN_REWARD", PowerUp = "DAILY_POWERUP", StepsDone = "CHECKLIST_ITEM",
        EventDone = "F5_POOL_QUEST", Prepared = "PREPARATION_BAR_COMPLETION", AuctionWon = "AUCTION_WON", Borrowed = "PLAYER_BORROWED",
        LeagueMove = "LEAGUE_PROMOTION_POPUP", LeagueCup = "LEAGUE_LEVEL_UP", LeagueResult = "LEAGUE_MATCH_RESULT", CupEnd = "TOURNAMENT_COMPLETION_POPUP",
        SeriesEnd = "BILATERAL_SERIES_COMPLETION_POPUP", Retired = "PLAYERS_RETIRED_POPUP",
        Announcement = "GENERIC_UNIVERSAL_POPUP", Opinion = "RATE_US";

    /// <summary>What the assistant says once in a manager's life.</summary>
    public const string
        AuctionsOpen = "NEWBIE_AUCTION_PUSH", FirstLoss = "FIRST_F5_MATCH_LOST", LeagueFound = "QUALIFIER_TEAM_PROMOTED_TO_LEAGUE",
        FormRefreshTrial = "TRIAL_CORVY_FEATURE_FORM_REFRESH", FirstBonus = "F5_LADDER_TO_AUCTION";

    /// <summary>What opens to a manager.</summary>
    public const string
        Tournaments = "REWARDED_TOURNAMENT_INTRODUCTION", SpecialTournament = "PCC_SPECIAL_REWARDED_TOURNAMENT",
        ChallengerCup = "CHALLENGER_CUP_INTRO", YouthCup = "U20_CUP_INTRO", YouthScout = "YOUTH_SCOUT_TOURNAMENT_INTRODUCTION",
        FantasyLeague = "FANTASY_LEAGUE_INTRODUCTION", PersonalCoach = "PERSONAL_COACH_INTRODUCTION", WorldClassCoaches = "WORLD_CLASS_COACH_CARD_INTRODUCTION";

    /// <summary>There is a newer game, or the manager has it already.</summary>
    public const string NewVersion = "APP_UPDATE_AVAILABLE", Updated = "APP_UPDATED_RECENTLY";
}
