namespace Vantrel.Server;

/// <summary>Converts challenges to the records that pages show.</summary>
static class ChallengeCards
{
    /// <summary>The open requests that a manager has received and sent.</summary>
    public static PendingRequestsData CreatePendingRequests(Manager manager, World world)
    {
        // requests from human managers come first, and each group starts with the latest one
        var received = world
            .ReceivedChallengesOf(manager.ClubId)
            .AsEnumerable()
            .Reverse()
            .OrderBy(challenge => world.ManagerOf(challenge.ChallengerId).IsComputer)
            .ToList();
        var matches = received.FindAll(challenge => !challenge.IsSeries);
        var series = received.FindAll(challenge => challenge.IsSeries);
        var sent = world.SentChallengesOf(manager.ClubId).AsEnumerable().Reverse();
        return new()
        {
            Challenges = matches.ConvertAll(challenge => Create(challenge, manager, world)),
            SeriesRequests = series.ConvertAll(challenge => CreateSeries(challenge, manager, world)),
            SentChallenges = [.. sent.Select(challenge => Create(challenge, manager, world))],
        };
    }

    /// <param name="reader">The manager to whom the request is shown: either the challenger or the challenged.</param>
    static Challenge Create(ClubChallenge challenge, Manager reader, World world)
    {
        var challenger = world.Clubs[challenge.ChallengerId];
        var challenged = world.Clubs[challenge.ChallengedId];
        var challengedManager = world.Managers[challenged.ManagerId];
        var (own, other) = reader == challengedManager ? (challenged, challenger) : (challenger, challenged);
        var challengerStrength = Strength.Of(challenger, world);
        var challengedStrength = Strength.Of(challenged, world);
        var match = challenge.Matches[0];
        return new()
        {
            Id = challenge.Id,
            MatchType = challenge.IsSeries ? "Series" : world.MatchKinds.Find<ChallengeMatchKind>(challenge.Kind).Title,
            // name the host club rather than its ground, as grounds in the same region may have the same name; a series
            // has several grounds
            VenueText = challenge.IsSeries
                ? $"{challenge.Matches.Count} matches"
                : $"At {world.Clubs[match.HostId].Name}",
            BountyText = challenge.Bounty == 0 ? "No bounty" : Format.Number(challenge.Bounty),
            Message = challenge.Message,
            MatchScheduledAt = match.StartsOnAcceptance ? 0 : world.Clock.UnixOf(match.StartsAt),
            Stake = challenge.Stake,
            Fee = own == challenger ? challenge.Fee : 0,
            CanUseBorrowedPlayers = challenge.TakesBorrowed,
            CanPayStake = challengedManager.IsComputer || challengedManager.Glintcoins >= challenge.Stake,
            ChallengerTeam = TeamCards.Create(challenger, world),
            ChallengedTeam = TeamCards.Create(challenged, world),
            ChallengedTeamName = challenged.Name,
            ChallengedTeamId = challenged.Id,
            StakeMessage = challenge.Stake == 0 ? "" : $"The winner gets {2 * challenge.Stake} Glintcoins.",
            CanGetAchievement = challenge.Kind != Friendlies.Kind && world.Challenges.IsWinCounted(own, other),
            StartsImmediately = match.StartsOnAcceptance,
            Bounty = challenge.Bounty,
            PitchType = challenge.IsSeries ? "" : PitchTypeOf(match, world),
            CanWithdraw = true,
            ChallengerTeamBattingStars = challengerStrength.Batting,
            ChallengerTeamBowlingStars = challengerStrength.Bowling,
            ChallengedTeamBattingStars = challengedStrength.Batting,
            ChallengedTeamBowlingStars = challengedStrength.Bowling,
            ChallengerTeamClubLogo = challenger.Logo,
            ChallengedTeamClubLogo = challenged.Logo,
            BookmarkId = challenge.IsSeries ? BookmarkOf(challenge, reader, world) : 0,
        };
    }

    static string PitchTypeOf(PlannedMatch planned, World world)
    {
        var match = new Match();
        world.Stadiums.SetGround(
            match,
            world.Clubs[planned.HostId],
            new()
            {
                HomeId = planned.HostId,
                PitchId = planned.PitchId,
                OwnPitch = planned.OwnPitch,
            }
        );
        return match.PitchType;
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
            Matches = challenge.Matches.ConvertAll(match => new Match
            {
                StartTime = world.Clock.UnixOf(match.StartsAt),
                PitchType = Pitches.NameOf(match.PitchId),
            }),
        };
    }
}
