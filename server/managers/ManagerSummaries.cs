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
        // rounded up, so that the last day counts
        long membershipDaysLeft = (manager.MemberUntil - world.Clock.Unix + WorldClock.Day - 1) / WorldClock.Day;
        int pendingRequests =
            world.ReceivedChallengesOf(club.Id).Count
            + world.DonationRequests.OpenRequestsTo(manager).Count
            + world.LeagueSwapRequests.ReceivedBy(manager).Count;
        bool knowsAlliances =
            manager.Alliances is { InvitationCount: > 0 } or { InvitingAllianceId: > 0 }
            || alliance != null
            || world.JoinBansOf[manager.Id].Count > 0;
        return new()
        {
            UserId = manager.Id,
            UserName = manager.Name,
            Gender = manager.Profile.Gender,
            TeamId = club.Id,
            TeamName = club.Name,
            ClubLogoUrl = club.Logo,
            ShirtType = club.ShirtType,
            IsCorvalant = world.IsMember(manager),
            MembershipDaysLeft = (int)Math.Max(0, membershipDaysLeft),
            Glintcoins = manager.Glintcoins,
            Money = club.Money,
            CurrencySymbol = "$",
            NetWorth = (int)Math.Min(int.MaxValue, NetWorth.Of(club, world).Total),
            AverageBowlingStars = players.Average(Ratings.Bowling),
            ReputationPoints = manager.Reputation,
            ManagerLevel = Reputations.LevelOf(manager),
            PointsToNextLevel = Reputations.CountMissingPoints(manager),
            LevelProgressPercentage = Reputations.CalculateProgress(manager),
            NewNotificationCount = world.Notices.CountNew(manager),
            PendingRequestCount = pendingRequests,
            InvitationLink = world.Options.Website == "" ? "" : $"{world.Options.Website}/invitation/{manager.Id}",
            UnreadChatCount = world.ChatNews.CountNews(manager),
            UnreadForumPostCount = world.Forum.CountUnread(manager),
            OpenChecklistItemCount = world.Checklist.CountOpen(manager),
            PowerUpsLeft = world.PowerUps.HeldBy(manager),
            CollectableAchievementCount = manager.Achievements.States.Count(state => state.IsReached),
            NewsPopupCount = world.Popups.DuePopupsOf(manager).Count,
            UrgentNotification = world.Notices.FindLatestUrgent(manager) is { } notice
                ? InboxEndpoints.CreateCard(notice, world)
                : new(),
            LiveMatchCount = world.MatchesOf(club.Id).Count(match => match.Status == MatchStatus.Live),
            LeagueQualificationPending = world.Qualifiers.IsNewcomer(club),
            KnowsAlliances = knowsAlliances,
            AllianceId = alliance?.Id ?? 0,
            HasCompletedTutorial = true,
            TutorialVariant = TutorialVariant,
            HasNewDesignMatchPage = false,
        };
    }
}
