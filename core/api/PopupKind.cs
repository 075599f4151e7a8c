namespace Vantrel.Core;

/// <summary>The types of popups that the server can send at any time, whichever page is open.</summary>
public static class PopupKind
{
    public const string LevelUp = "MANAGER_LEVEL_UP";
    public const string LoginReward = "DAILY_LOGIN_REWARD";
    public const string PowerUp = "DAILY_POWERUP";
    public const string ChecklistItemDone = "CHECKLIST_ITEM";
    public const string FiveOverQuestDone = "F5_POOL_QUEST";
    public const string PreparationDone = "PREPARATION_BAR_COMPLETION";
    public const string AuctionWon = "AUCTION_WON";
    public const string PlayerBorrowed = "PLAYER_BORROWED";
    public const string LeagueChange = "LEAGUE_PROMOTION_POPUP";
    public const string LeagueCupWon = "LEAGUE_LEVEL_UP";
    public const string LeagueResult = "LEAGUE_MATCH_RESULT";
    public const string CupEnd = "TOURNAMENT_COMPLETION_POPUP";
    public const string SeriesEnd = "BILATERAL_SERIES_COMPLETION_POPUP";
    public const string PlayersRetired = "PLAYERS_RETIRED_POPUP";
    public const string Announcement = "GENERIC_UNIVERSAL_POPUP";
    public const string RatingRequest = "RATE_US";

    /// <summary>The assistant's messages. A manager gets each of them only once.</summary>
    public const string AuctionsUnlocked = "NEWBIE_AUCTION_PUSH";
    public const string FirstLoss = "FIRST_F5_MATCH_LOST";
    public const string PromotedToLeague = "QUALIFIER_TEAM_PROMOTED_TO_LEAGUE";
    public const string FormRefreshTrial = "TRIAL_CORVY_FEATURE_FORM_REFRESH";
    public const string FirstBonus = "F5_LADDER_TO_AUCTION";

    /// <summary>Introductions to features that have just been unlocked.</summary>
    public const string Tournaments = "REWARDED_TOURNAMENT_INTRODUCTION";
    public const string SpecialTournament = "PCC_SPECIAL_REWARDED_TOURNAMENT";
    public const string ChallengerCup = "CHALLENGER_CUP_INTRO";
    public const string YouthCup = "U20_CUP_INTRO";
    public const string YouthScout = "YOUTH_SCOUT_TOURNAMENT_INTRODUCTION";
    public const string FantasyLeague = "FANTASY_LEAGUE_INTRODUCTION";
    public const string PersonalCoach = "PERSONAL_COACH_INTRODUCTION";
    public const string WorldClassCoaches = "WORLD_CLASS_COACH_CARD_INTRODUCTION";

    /// <summary>Tells the manager that a newer version of the game is available, or has been installed.</summary>
    public const string UpdateAvailable = "APP_UPDATE_AVAILABLE";
    public const string UpdateInstalled = "APP_UPDATED_RECENTLY";
}
