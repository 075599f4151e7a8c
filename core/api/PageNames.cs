/*
 * Maps the game's own terms to the page names that links carry. The constants' names can be
 * changed freely within the code, but the texts have to match the links. Many of the two differ,
 * and the endings follow no single pattern: some texts end in Page, some in Popup, and a few in
 * neither.
 */
namespace Vantrel.Core;

/// <summary>The names of pages in links from the server.</summary>
public static class PageNames
{
    public const string Achievements = "AchievementsPage";
    public const string Alliance = "AlliancePageNew";
    public const string AllianceCup = "NewAllianceWorldCupPage";
    public const string AllianceMatchDay = "AllianceMatchDayPopup";
    public const string AllianceSeries = "AllianceSeriesPage";
    public const string AuctionPopup = "AuctionPlayerPopup";
    public const string Auctions = "AuctionPage";
    public const string Chats = "ChatsPage";
    public const string ChallengerCup = "ChallengerCupPage";
    public const string ContactDetails = "UserContactDetailPopup";
    public const string DailyGoals = "DailyQuestPage";
    public const string EliteAcademy = "EliteAcademyPage";
    public const string FiveOverLadder = "F5PoolNewPage";
    /// <summary>
    /// The line-up for a five-over match has its own popup; Lineup below names a different page.
    /// </summary>
    public const string FiveOverLineup = "SelectPlayingXIPopup";
    public const string FantasyDay = "FantasyDayPage";
    /// <summary>
    /// Has no Page at its end, unlike FantasyDay, so the text cannot be derived from the constant's
    /// name.
    /// </summary>
    public const string FantasyLeague = "FantasyLeague";
    public const string Finances = "FinancePage";
    public const string Forum = "ForumListPage";
    public const string ForumPost = "ForumViewPage";
    public const string Friends = "SocialPage";
    public const string Gym = "GymPage";
    /// <summary>
    /// The text is spelled differently from the constant, and a link matches just the text's
    /// spelling.
    /// </summary>
    public const string IndependenceCup = "IndependanceCupPage";
    public const string League = "LeaguePage";
    public const string LeagueJoin = "OnboardingFakeLeaguePage";
    public const string Match = "MatchViewNewPage";
    public const string MatchSummary = "MatchSummaryPage";
    public const string PendingRequests = "PendingRequestsPage";
    public const string PersonalCoach = "PersonalCoachPage";
    public const string Player = "NewPlayerProfilePage";
    public const string PlayerAuction = "PlayerAuctionPage";
    public const string Players = "PlayerListPage";
    public const string PressRelease = "PressReleasePage";
    public const string Scout = "ScoutPage";
    public const string Lineup = "SetOrderNewPage";
    public const string Settings = "SettingsPage";
    public const string Shop = "OneStopShopPopup";
    public const string Stadium = "StadiumPage";
    public const string Support = "SupportPage";
    public const string Team = "TeamPage";
    /// <summary>
    /// Easily confused with Tournaments: the singular constant holds the text with the plural
    /// "RewardedTournamentsPage", and the plural one holds "TournamentListPage".
    /// </summary>
    public const string Tournament = "RewardedTournamentsPage";
    public const string Tournaments = "TournamentListPage";
    public const string Training = "TrainingPage";
    public const string WarmUp = "WarmUpMatches";
    public const string WorldTour = "WorldTourPage";
    /// <summary>
    /// The link says U20 where the code says YouthCup.
    /// </summary>
    public const string YouthCup = "U20Page";
}
