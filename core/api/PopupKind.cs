namespace Vantrel.Core;

/// <summary>The types of popups that the server can send at any time, whichever page is open.</summary>
public static class PopupKind
{
    public const string
        LevelUp = "MANAGER_LEVEL_UP", LoginReward = "DAILY_LOGIN_REWARD", PowerUp = "DAILY_POWERUP", ChecklistItemDone = "CHECKLIST_ITEM",
        FiveOverQuestDone = "F5_POOL_QUEST", PreparationDone = "PREPARATION_BAR_COMPLETION", AuctionWon = "AUCTION_WON", PlayerBorrowed = "PLAYER_BORROWED",
        LeagueChange = "LEAGUE_PROMOTION_POPUP", LeagueCupWon = "LEAGUE_LEVEL_UP", LeagueResult = "LEAGUE_MATCH_RESULT", CupEnd = "TOURNAMENT_COMPLETION_POPUP",
        SeriesEnd = "BILATERAL_SERIES_COMPLETION_POPUP", PlayersRetired = "PLAYERS_RETIRED_POPUP",
        Announcement = "GENERIC_UNIVERSAL_POPUP", RatingRequest = "RATE_US";

    /// <summary>The assistant's messages. A manager gets each of them only once.</summary>
    public const string
        AuctionsUnlocked = "NEWBIE_AUCTION_PUSH", FirstLoss = "FIRST_F5_MATCH_LOST", PromotedToLeague = "QUALIFIER_TEAM_PROMOTED_TO_LEAGUE",
        FormRefreshTrial = "TRIAL_CORVY_FEATURE_FORM_REFRESH", FirstBonus = "F5_LADDER_TO_AUCTION";

    /// <summary>Introductions to features that have just been unlocked.</summary>
    public const string
        Tournaments = "REWARDED_TOURNAMENT_INTRODUCTION", SpecialTournament = "PCC_SPECIAL_REWARDED_TOURNAMENT",
        ChallengerCup = "CHALLENGER_CUP_INTRO", YouthCup = "U20_CUP_INTRO", YouthScout = "YOUTH_SCOUT_TOURNAMENT_INTRODUCTION",
        FantasyLeague = "FANTASY_LEAGUE_INTRODUCTION", PersonalCoach = "PERSONAL_COACH_INTRODUCTION", WorldClassCoaches = "WORLD_CLASS_COACH_CARD_INTRODUCTION";

    /// <summary>Tells the manager that a newer version of the game is available, or has been installed.</summary>
    public const string UpdateAvailable = "APP_UPDATE_AVAILABLE", UpdateInstalled = "APP_UPDATED_RECENTLY";
}
