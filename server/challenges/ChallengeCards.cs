/*
 * Builds the cards for a manager's open challenges, without changing the challenges themselves.
 * CreatePendingRequests splits the received ones into single matches and series, which get
 * different records, while everything sent goes through Create. Create fills in what depends on
 * the reader, then AddClubs adds both teams, and AddMatch adds the pitch and title unless it is a
 * series. Clubs, strengths and times are looked up in the world on each call, so a card shows the
 * state at that moment.
 */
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
        // FindAll keeps the order, so both lists still start with the latest requests from human
        // managers.
        var matches = received.FindAll(challenge => !challenge.IsSeries);
        var series = received.FindAll(challenge => challenge.IsSeries);
        // Sent requests aren't split, which is why Create has to cope with a series too.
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
        // Whoever isn't the challenged club's manager is treated as the challenger, so own and
        // other are seen from the reader's side.
        bool hasReceivedIt = reader == challengedManager;
        var (own, other) = hasReceivedIt ? (challenged, challenger) : (challenger, challenged);
        // A challenge needs at least one match. For a series, the time on the card is that of its
        // first match.
        var firstMatch = challenge.Matches[0];
        // A start time of 0 goes together with StartsImmediately. Both sides pay the stake, so the
        // winner's sum is doubled: a stake of 50 is announced as 100 Glintcoins. CanPayStake looks
        // at the challenged manager whoever the reader is, and a computer manager counts as able
        // to pay.
        var card = new Challenge
        {
            Id = challenge.Id,
            Message = challenge.Message,
            MatchScheduledAt = firstMatch.StartsOnAcceptance ? 0 : world.Clock.UnixOf(firstMatch.StartsAt),
            StartsImmediately = firstMatch.StartsOnAcceptance,
            Bounty = challenge.Bounty,
            BountyText = challenge.Bounty == 0 ? "No bounty" : Format.Number(challenge.Bounty),
            Stake = challenge.Stake,
            StakeMessage = challenge.Stake == 0 ? "" : $"The winner gets {2 * challenge.Stake} Glintcoins.",
            CanPayStake = challengedManager.IsComputer || challengedManager.Glintcoins >= challenge.Stake,
            Fee = hasReceivedIt ? 0 : challenge.Fee, // only the challenger pays the fee
            CanUseBorrowedPlayers = challenge.TakesBorrowed,
            CanGetAchievement = challenge.Kind != Friendlies.Kind && world.Challenges.IsWinCounted(own, other),
            CanWithdraw = true,
        };
        AddClubs(card, challenger, challenged, world);
        if (challenge.IsSeries)
        {
            // A series has no single venue or pitch, so the number of matches stands in for the
            // venue and PitchType isn't set.
            card.MatchType = "Series";
            card.VenueText = $"{challenge.Matches.Count} matches";
            card.BookmarkId = BookmarkOf(challenge, reader, world);
        }
        else
            AddMatch(card, challenge, world);
        return card;
    }

    /// <summary>Adds what kind of match a challenge is for, and where it is played.</summary>
    static void AddMatch(Challenge card, ClubChallenge challenge, World world)
    {
        // Only called when the challenge isn't a series, so the first match is the one to
        // describe.
        var match = challenge.Matches[0];
        card.MatchType = world.MatchKinds.Find<ChallengeMatchKind>(challenge.Kind).Title;
        // name the host club rather than its ground, as grounds in the same region may have the same name
        card.VenueText = $"At {world.Clubs[match.HostId].Name}";
        card.PitchType = PitchTypeOf(match, world);
    }

    static void AddClubs(Challenge card, Club challenger, Club challenged, World world)
    {
        // These strengths are taken without the inMatch option that the chance of winning on the
        // options page uses, so the two needn't agree.
        var challengerStrength = Strength.Of(challenger, world);
        card.ChallengerTeam = TeamCards.Create(challenger, world);
        card.ChallengerTeamClubLogo = challenger.Logo;
        card.ChallengerTeamBattingStars = challengerStrength.Batting;
        card.ChallengerTeamBowlingStars = challengerStrength.Bowling;

        var challengedStrength = Strength.Of(challenged, world);
        card.ChallengedTeam = TeamCards.Create(challenged, world);
        card.ChallengedTeamId = challenged.Id;
        card.ChallengedTeamName = challenged.Name;
        card.ChallengedTeamClubLogo = challenged.Logo;
        card.ChallengedTeamBattingStars = challengedStrength.Batting;
        card.ChallengedTeamBowlingStars = challengedStrength.Bowling;
    }

    /// <summary>The kind of pitch on which a match will be played if the request for it is accepted.</summary>
    static string PitchTypeOf(PlannedMatch planned, World world)
    {
        // The fixture and the match are only scratch objects: SetGround writes the pitch type into
        // the match, which is read and then dropped. Neither is added to the world here. Going
        // through SetGround lets one path deal with both a listed pitch and a custom one.
        var fixture = new ClubMatch
        {
            HomeId = planned.HostId,
            PitchId = planned.PitchId,
            OwnPitch = planned.OwnPitch,
        };
        var match = new Match();
        world.Stadiums.SetGround(match, world.Clubs[planned.HostId], fixture);
        return match.PitchType;
    }

    /// <summary>
    /// Create and CreateSeries both ask here with the same key, so a series has one bookmark per
    /// reader on either kind of card.
    /// </summary>
    static int BookmarkOf(ClubChallenge series, Manager reader, World world) =>
        world.Bookmarks.IdOf(reader, "BilateralSeries", series.Id);

    /// <summary>
    /// The challenge's message serves as the name of the series. Pitch names come straight from
    /// each PitchId, without the scratch match that PitchTypeOf builds.
    /// </summary>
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
