namespace Vantrel.Server;

/// <summary>Creates the summary of a manager that is sent with every response.</summary>
static class ManagerSummaries
{
    /// <summary>
    /// The variant of the game's tutorial that this server uses. It also determines which manager level unlocks each
    /// feature: see <see cref="Features"/>.
    /// </summary>
    public const int TutorialVariant = 17;

    public static CurrentUserData Create(Manager manager, World world)
    {
        var club = world.Clubs[manager.ClubId];
        var alliance = world.Alliances.AllianceOf(manager);
        var players = world.PlayersOf(club);
        var summary = new CurrentUserData
        {
            UserId = manager.Id,
            UserName = manager.Name,
            Gender = manager.Profile.Gender,
            TeamId = club.Id,
            TeamName = club.Name,
            ClubLogoUrl = club.Logo,
            ShirtType = club.ShirtType,
            IsCorvalant = world.IsMember(manager),
            MembershipDaysLeft = CountMembershipDays(manager, world),
            Glintcoins = manager.Glintcoins,
            Money = club.Money,
            CurrencySymbol = "$",
            NetWorth = (int)Math.Min(int.MaxValue, NetWorth.Of(club, world).Total),
            AverageBowlingStars = players.Average(Ratings.Bowling),
            ReputationPoints = manager.Reputation,
            ManagerLevel = Reputations.LevelOf(manager),
            PointsToNextLevel = Reputations.CountMissingPoints(manager),
            LevelProgressPercentage = Reputations.CalculateProgress(manager),
            InvitationLink = world.Options.Website == "" ? "" : $"{world.Options.Website}/invitation/{manager.Id}",
            PowerUpsLeft = world.PowerUps.HeldBy(manager),
            LeagueQualificationPending = world.Qualifiers.IsNewcomer(club),
            KnowsAlliances = alliance != null || HasHeardOfAlliances(manager, world),
            AllianceId = alliance?.Id ?? 0,
            HasCompletedTutorial = true,
            TutorialVariant = TutorialVariant,
            HasNewDesignMatchPage = false,
        };
        // a single damaged message would otherwise lock the manager out of every page
        world.AddOrSkip(() => AddNews(summary, manager, world));
        return summary;
    }

    static void AddNews(CurrentUserData summary, Manager manager, World world)
    {
        summary.NewNotificationCount = world.Notices.CountNew(manager);
        summary.PendingRequestCount = CountPendingRequests(manager, world);
        summary.UnreadChatCount = world.ChatNews.CountNews(manager);
        summary.UnreadForumPostCount = world.Forum.CountUnread(manager);
        summary.OpenChecklistItemCount = world.Checklist.CountOpen(manager);
        summary.CollectableAchievementCount = manager.Achievements.States.Count(state => state.IsReached);
        summary.LiveMatchCount = world.MatchesOf(manager.ClubId).Count(match => match.Status == MatchStatus.Live);
        summary.NewsPopupCount = world.Popups.DuePopupsOf(manager).Count;
        if (world.Notices.FindLatestUrgent(manager) is { } notice)
            summary.UrgentNotification = InboxEndpoints.CreateCard(notice, world);
    }

    /// <summary>The number of days until the manager's membership ends, including the last one.</summary>
    static int CountMembershipDays(Manager manager, World world)
    {
        long secondsLeft = Math.Max(0, manager.MemberUntil - world.Clock.Unix);
        return (int)((secondsLeft + WorldClock.Day - 1) / WorldClock.Day);
    }

    static int CountPendingRequests(Manager manager, World world) =>
        world.ReceivedChallengesOf(manager.ClubId).Count
        + world.DonationRequests.OpenRequestsTo(manager).Count
        + world.LeagueSwapRequests.ReceivedBy(manager).Count;

    /// <summary>Whether the manager was ever invited to an alliance, or has been a member of one.</summary>
    static bool HasHeardOfAlliances(Manager manager, World world) =>
        manager.Alliances is { InvitationCount: > 0 } or { InvitingAllianceId: > 0 }
        || world.JoinBansOf[manager.Id].Count > 0;
}
