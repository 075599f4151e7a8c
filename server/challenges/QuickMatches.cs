namespace Vantrel.Server;

/// <summary>Arranges matches that begin at once, without asking the opponent.</summary>
sealed class QuickMatches(World world)
{
    /// <summary>The price of a blitz match, in Glintcoins.</summary>
    public const int BlitzFee = 1;

    /// <summary>
    /// Arranges an instant match. If the other club has just arranged one against this club, returns that match, and
    /// only the first manager pays.
    /// </summary>
    public ClubMatch PlayInstantMatch(Manager manager, Club other, PlannedMatch planned)
    {
        var club = world.Clubs[manager.ClubId];
        EnsureCanPlay(club, other);
        if (FindInstantMatchBy(other, against: club) is { } othersMatch)
            return othersMatch;
        Refusal.ThrowIf(WhyNotPlayNow(club));
        world.Bank.ChargeGlintcoins(manager, ClubRules.InstantFee, $"Instant match against {other.Name}");
        var match = world.Challenges.Arrange(InstantMatches.Kind, club, other, planned);
        world.Notices.Add(
            world.ManagerOf(other.Id),
            $"{club.Name} are playing us right now!",
            PageNames.Match,
            match.Id,
            urgentUntil: match.StartsAt
        );
        return match;
    }

    /// <summary>The instant match that a club has arranged against another and that hasn't begun, or null.</summary>
    ClubMatch? FindInstantMatchBy(Club host, Club against) =>
        world
            .MatchesOf(against.Id)
            .Find(match =>
                match is { Kind: InstantMatches.Kind, Status: MatchStatus.Future, AllStarLeagueId: 0 }
                && match.HomeId == host.Id
            );

    /// <summary>
    /// Arranges an instant match against the best players of a league. The highest-placed club, apart from the
    /// manager's own, is stored as the opponent.
    /// </summary>
    public ClubMatch PlayAllStars(Manager manager, ClubLeague league, PlannedMatch planned)
    {
        var club = world.Clubs[manager.ClubId];
        var stars = AllStars.ChooseTeam(league, world, against: club).AllStarPlayers;
        if (stars.Count < LineupRules.Eleven)
            throw new Refusal("This league has no all-stars yet. They are chosen after its first matches.");
        Refusal.ThrowIf(WhyNotPlayNow(club));
        world.Bank.ChargeGlintcoins(manager, ClubRules.InstantFee, $"Instant match against {AllStars.NameOf(league)}");
        var opponent = world.Clubs[league.Table.First(standing => standing.ClubId != club.Id).ClubId];
        var match = world.Challenges.Arrange(InstantMatches.Kind, club, opponent, planned);
        match.AllStarLeagueId = league.Id;
        match.AllStarIds = stars.ConvertAll(star => star.PlayerId);
        return match;
    }

    /// <exception cref="Refusal">The two clubs can't play each other.</exception>
    void EnsureCanPlay(Club club, Club other)
    {
        if (club == other)
            throw new Refusal("You can't play against yourself.");
        world.Blocks.EnsureNotBlocked(world.Managers[club.ManagerId], world.Managers[other.ManagerId]);
        world.Challenges.EnsureCanChallenge(club, other);
    }

    /// <summary>The reason why a club can't play an instant match now, or empty if it can.</summary>
    public string WhyNotPlayNow(Club club)
    {
        bool hasUnfinishedMatch = world
            .MatchesOf(club.Id)
            .Exists(match =>
                match.Kind == InstantMatches.Kind && match.HomeId == club.Id && match.Status != MatchStatus.Ended
            );
        return hasUnfinishedMatch ? "Your last instant match isn't over yet." : "";
    }

    /// <summary>
    /// The number of blitz matches that a club can still play now. If there are none, also the real seconds until its
    /// players have rested.
    /// </summary>
    public (int Matches, int TimeToRest) CountBlitzesLeft(Club club)
    {
        var latest = LatestBlitzesOf(club);
        int left = ClubRules.BlitzesPerDay - latest.Count;
        if (left > 0)
            return (left, 0);
        // the matches of a blitz begin within seconds of each other. Wait for the last one, so that the next blitz can
        // be as long
        long endOfFirstBlitz = latest.Min(match => match.StartsAt) + WorldClock.Hour;
        long lastStart = latest.Select(match => match.StartsAt).Where(start => start < endOfFirstBlitz).Max();
        return (left, world.Clock.SecondsTo(lastStart + WorldClock.Day));
    }

    /// <summary>The blitz matches that a club has played within the last in-game day.</summary>
    List<ClubMatch> LatestBlitzesOf(Club club) =>
        world
            .MatchesOf(club.Id)
            .FindAll(match =>
                match.Kind == BlitzMatches.Kind
                && match.HomeId == club.Id
                && match.StartsAt > world.Now - WorldClock.Day
            );

    /// <summary>Plays a whole match instantly, and returns it.</summary>
    public ClubMatch PlayBlitz(Manager manager, Club other, CustomPitch? pitch)
    {
        var club = world.Clubs[manager.ClubId];
        EnsureCanPlay(club, other);
        var (matchesLeft, timeToRest) = CountBlitzesLeft(club);
        if (matchesLeft <= 0)
            throw new Refusal(BlitzData.DescribeRest(timeToRest));
        world.Bank.ChargeGlintcoins(manager, BlitzFee, $"Blitz against {other.Name}");
        var planned = new PlannedMatch
        {
            HostId = club.Id,
            StartsAt = world.Now,
            OwnPitch = pitch,
        };
        var match = world.Challenges.Arrange(BlitzMatches.Kind, club, other, planned);
        world.ClubMatches.Start([match]);
        world.ClubMatches.End(match);
        NotifyOfBlitz(club, other);
        return match;
    }

    /// <summary>
    /// Notifies the opponent, who wasn't asked, of the result. All recent blitz matches against the same club share one
    /// notice.
    /// </summary>
    void NotifyOfBlitz(Club club, Club other)
    {
        var matches = LatestBlitzesOf(club).FindAll(match => match.AwayId == other.Id);
        var manager = world.ManagerOf(other.Id);
        if (matches.Count > 1)
        {
            var earlierMatches = matches[..^1];
            world.Notices.RemoveByMessage(manager, FormatBlitzNotice(earlierMatches, club, other));
        }
        world.Notices.Add(manager, FormatBlitzNotice(matches, club, other), PageNames.Team, club.Id);
    }

    /// <param name="club">The club that has arranged the matches.</param>
    /// <param name="other">The club whose manager gets the notice.</param>
    string FormatBlitzNotice(List<ClubMatch> matches, Club club, Club other)
    {
        if (matches.Count == 1)
            return $"{MatchCards.ResultFor(other, matches[0], world)} · Blitz";
        int won = matches.Count(match => match.WinnerId == other.Id);
        return $"We won {won} of {matches.Count} matches against {club.Name} · Blitz";
    }
}

sealed partial class World
{
    public QuickMatches QuickMatches => field ??= Component<QuickMatches>();
}
