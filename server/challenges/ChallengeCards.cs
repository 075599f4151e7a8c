namespace Vantrel.Server;

/// <summary>Converts challenges to the records that pages show.</summary>
static class ChallengeCards
{
    /// <summary>The open requests that a manager has received and sent.</summary>
    public static PendingRequestsData Pending(Manager manager, World world)
    {
        // requests from human managers come first, and each group starts with the latest one
        var asked = world
            .ReceivedChallengesOf(manager.ClubId)
            .AsEnumerable()
            .Reverse()
            .OrderBy(challenge => world.ManagerOf(challenge.ChallengerId).IsComputer)
            .ToList();
        return new()
        {
            Challenges = asked
                .FindAll(challenge => !challenge.IsSeries)
                .ConvertAll(challenge => Create(challenge, manager, world)),
            SeriesRequests = asked
                .FindAll(challenge => challenge.IsSeries)
                .ConvertAll(challenge => CreateSeries(challenge, manager, world)),
            SentChallenges =
            [
                .. world
                    .SentChallengesOf(manager.ClubId)
                    .AsEnumerable()
                    .Reverse()
                    .Select(challenge => Create(challenge, manager, world)),
            ],
        };
    }

    /// <param name="reader">The manager to whom the request is shown: either the challenger or the challenged.</param>
    static Challenge Create(ClubChallenge challenge, Manager reader, World world)
    {
        var challenger = world.Clubs[challenge.ChallengerId];
        var challenged = world.Clubs[challenge.ChallengedId];
        var plan = challenge.Matches[0];
        var match = new Match();
        world.Stadiums.SetGround(
            match,
            world.Clubs[plan.HostId],
            new()
            {
                HomeId = plan.HostId,
                PitchId = plan.PitchId,
                OwnPitch = plan.OwnPitch,
            }
        );
        var theirs = Strength.Of(challenger, world);
        var ours = Strength.Of(challenged, world);
        var asked = world.Managers[challenged.ManagerId];
        var (own, other) = reader == asked ? (challenged, challenger) : (challenger, challenged);
        return new()
        {
            Id = challenge.Id,
            MatchType = challenge.IsSeries ? "Series" : world.MatchKinds.Find<ChallengeMatchKind>(challenge.Kind).Title,
            // name the host club rather than its ground, as grounds in the same region may have the same name; a series
            // has several grounds
            VenueText = challenge.IsSeries
                ? $"{challenge.Matches.Count} matches"
                : $"At {world.Clubs[plan.HostId].Name}",
            BountyText = challenge.Bounty == 0 ? "No bounty" : Format.Number(challenge.Bounty),
            Message = challenge.Message,
            MatchScheduledAt = plan.StartsAt == 0 ? 0 : world.Clock.UnixOf(plan.StartsAt),
            Stake = challenge.Stake,
            Fee = own == challenger ? challenge.Fee : 0,
            CanUseBorrowedPlayers = challenge.TakesBorrowed,
            CanPayStake = asked.IsComputer || asked.Glintcoins >= challenge.Stake,
            ChallengerTeam = TeamCards.Create(challenger, world),
            ChallengedTeam = TeamCards.Create(challenged, world),
            ChallengedTeamName = challenged.Name,
            ChallengedTeamId = challenged.Id,
            StakeMessage = challenge.Stake == 0 ? "" : $"The winner gets {2 * challenge.Stake} Glintcoins.",
            CanGetAchievement = challenge.Kind != Friendlies.Kind && world.Challenges.IsWinCounted(own, other),
            StartsImmediately = plan.StartsAt == 0,
            Bounty = challenge.Bounty,
            PitchType = challenge.IsSeries ? "" : match.PitchType,
            CanWithdraw = true,
            ChallengerTeamBattingStars = theirs.Batting,
            ChallengerTeamBowlingStars = theirs.Bowling,
            ChallengedTeamBattingStars = ours.Batting,
            ChallengedTeamBowlingStars = ours.Bowling,
            ChallengerTeamClubLogo = challenger.Logo,
            ChallengedTeamClubLogo = challenged.Logo,
            BookmarkId = challenge.IsSeries ? BookmarkOf(challenge, reader, world) : 0,
        };
    }

    static int BookmarkOf(ClubChallenge series, Manager reader, World world) =>
        world.Bookmarks.IdOf(reader, "BilateralSeries", series.Id);

    static BilateralSeries CreateSeries(ClubChallenge challenge, Manager reader, World world)
    {
        var challenger = world.Clubs[challenge.ChallengerId];
        var challenged = world.Clubs[challenge.ChallengedId];
        return new()
        {
            Id = challenge.Id,
            Name = challenge.Message,
            ChallengerTeam = new() { Id = challenger.Id, Name = challenger.Name },
            ChallengedTeam = new() { Id = challenged.Id, Name = challenged.Name },
            Challenger = TeamCards.Create(challenger, world),
            Bounty = challenge.Bounty,
            BookmarkId = BookmarkOf(challenge, reader, world),
            Matches = challenge.Matches.ConvertAll(plan => new Match
            {
                StartTime = world.Clock.UnixOf(plan.StartsAt),
                PitchType = Pitches.NameOf(plan.PitchId),
            }),
        };
    }
}
