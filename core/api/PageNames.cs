namespace Vantrel.Core;

/// <summary>The names of pages in links from the server.</summary>
public static class PageNames
{
    public const string
        Achievements = "AchievementsPage", Alliance = "AlliancePageNew", AllianceCup = "NewAllianceWorldCupPage", AllianceMatchDay = "AllianceMatchDayPopup",
        AllianceSeries = "AllianceSeriesPage", AuctionPopup = "AuctionPlayerPopup", Auctions = "AuctionPage",
        Chats = "ChatsPage",
        ChallengerCup = "ChallengerCupPage", ContactDetails = "UserContactDetailPopup", DailyGoals = "DailyQuestPage", EliteAcademy = "EliteAcademyPage",
        FiveOverLadder = "F5PoolNewPage", FiveOverLineup = "SelectPlayingXIPopup", FantasyDay = "FantasyDayPage", FantasyLeague = "FantasyLeague",
        Finances = "FinancePage",
        Forum = "ForumListPage", ForumPost = "ForumViewPage", Friends = "SocialPage",
        Gym = "GymPage", IndependenceCup = "IndependanceCupPage", League = "LeaguePage", LeagueJoin = "OnboardingFakeLeaguePage", Match = "MatchViewNewPage",
        MatchSummary = "MatchSummaryPage",
        PendingRequests = "PendingRequestsPage", PersonalCoach = "PersonalCoachPage", Player = "NewPlayerProfilePage", PlayerAuction = "PlayerAuctionPage",
        Players = "PlayerListPage", PressRelease = "PressReleasePage", Scout = "ScoutPage", Lineup = "SetOrderNewPage", Settings = "SettingsPage",
        Shop = "OneStopShopPopup", Stadium = "StadiumPage", Support = "SupportPage",
        Team = "TeamPage", Tournament = "RewardedTournamentsPage", Tournaments = "TournamentListPage", Training = "TrainingPage", WarmUp = "WarmUpMatches",
        WorldTour = "WorldTourPage", YouthCup = "U20Page";
}
