namespace Vantrel.Server;

/// <summary>
/// The match days of the <see cref="AllianceCup"/>. Every club can challenge one opponent, and each alliance has a few
/// extra challenges. Beating a club earns a point, and that club can't be challenged again that day.
/// </summary>
sealed class AllianceMatchDays(World world) : IScheduled, IDaily
{
    /// <summary>
    /// The number of extra challenges per alliance and match day. Any member can use them, and one member can even use
    /// them all.
    /// </summary>
    public const int ExtraChallenges = 2;

    public const string OverMessage = "This match day is over.";

    /// <summary>The maximum strength of an opponent that a computer club challenges, relative to its own.</summary>
    const float MaxStrengthRatio = 1.05f;

    /// <summary>When to check again whether computer managers want to play, in world time.</summary>
    long nextCheck;

    public CupTie Find(int id) =>
        world.CupTies.Find(id) is { } tie && world.Cups.Find(tie.CupId) is { Kind: AllianceCup.Kind }
            ? tie
            : throw new Refusal("This match day is no longer available.");

    public bool IsInProgress(CupTie tie)
    {
        var cup = world.Cups[tie.CupId];
        return !cup.IsOver && cup.Round == tie.Round;
    }

    /// <summary>
    /// The match day that an alliance is playing, or null if it has a rest day or has been knocked out.
    /// </summary>
    public CupTie? CurrentMatchDayOf(Alliance alliance)
    {
        foreach (var entry in world.EntriesOfAlliance[alliance.Id].Where(entry => entry.IsStillIn))
        {
            var cup = world.Cups[entry.CupId];
            if (!IsBeingPlayed(cup))
                continue;
            var matchDay = MatchDaysIn(cup).Find(tie => tie.HomeId == entry.Id || tie.AwayId == entry.Id);
            if (matchDay != null)
                return matchDay;
        }
        return null;
    }

    /// <summary>
    /// Called when a new day begins. Notices about match days whose time is up stop being urgent, even if the results
    /// aren't final yet.
    /// </summary>
    public void ExpireNotices()
    {
        foreach (var tie in OpenMatchDays.Where(tie => EndOf(tie) <= world.Now))
        foreach (var notice in world.NoticesOf[(PageNames.AllianceMatchDay, tie.Id)])
            world.Notices.OnBannerSeen(notice);
    }

    public long EndOf(CupTie tie) => world.CupRounds.StartOf(world.Cups[tie.CupId], tie.Round);

    public MatchDaySide[] SidesOf(CupTie tie) =>
        [
            new(world.CupEntries[tie.HomeId], tie.HomeClubIds, tie.HomeWins),
            new(world.CupEntries[tie.AwayId], tie.AwayClubIds, tie.AwayWins),
        ];

    public string NameOf(int entryId) =>
        world.AllianceTable.Find(world.CupEntries[entryId].AllianceId)?.Name ?? "A former alliance";

    /// <summary>The players who can play for a club on a match day.</summary>
    public List<Cricketer> SquadOf(Club club, int id) =>
        SideOf(club.Id, Find(id)) is { } own
            ? world.GuestPlayers.SquadOf(club, own.Entry)
            : throw new Refusal("We aren't playing on this match day.");

    /// <summary>The players whom a club has borrowed for today's match day.</summary>
    public List<Cricketer> GuestsOf(Club club)
    {
        var alliance = world.Alliances.AllianceOf(world.Managers[club.ManagerId]);
        var matchDay = alliance == null ? null : CurrentMatchDayOf(alliance);
        var side = matchDay == null ? null : SideOf(club.Id, matchDay);
        if (side == null)
            return [];
        return world.GuestPlayers.SquadOf(club, side.Entry).FindAll(player => player.ClubId != club.Id);
    }

    /// <summary>The strength of a club's line-up on a match day, including borrowed players.</summary>
    public Strength StrengthOf(Club club, int id)
    {
        var squad = SquadOf(club, id).ConvertAll(world.CardOf);
        if (squad.Count < LineupRules.Eleven)
            return Strength.Of(squad);
        // challenges are played on random pitches, so the line-up isn't chosen for a particular one
        var neutralPitch = new PitchDetails();
        var orders = world.Lineups.OrdersFor(world.Lineups.FindForAlliance(club), club, squad, neutralPitch);
        return Strength.Of(AutoLineup.ChooseBatsmen(orders.BatFirst, squad));
    }

    /// <summary>The side for which a club plays on a match day, or null if it doesn't play.</summary>
    public MatchDaySide? SideOf(int clubId, CupTie tie) =>
        SidesOf(tie).FirstOrDefault(side => side.ClubIds.Contains(clubId));

    /// <summary>
    /// The squad for which a club plays on a match day, and to which it can lend players. Null if the day is over or
    /// the club's manager has left the alliance.
    /// </summary>
    public CupEntry? OwnSquadOf(Club club, CupTie tie)
    {
        if (!IsInProgress(tie))
            return null;
        var side = SideOf(club.Id, tie);
        return side != null && BelongsTo(club.Id, side) ? side.Entry : null;
    }

    /// <summary>
    /// The matches in which a side's clubs were the challengers. The challenger is always the home club.
    /// </summary>
    List<ClubMatch> ChallengesBy(MatchDaySide side, CupTie tie) =>
        world.MatchesOfTie[tie.Id].FindAll(match => side.ClubIds.Contains(match.HomeId));

    /// <summary>
    /// How many of a side's clubs have made a challenge, and how many extra challenges the side has used.
    /// </summary>
    public (int Used, int UsedExtra) ChallengesUsedBy(MatchDaySide side, CupTie tie)
    {
        var challenges = ChallengesBy(side, tie);
        int clubs = challenges.DistinctBy(match => match.HomeId).Count();
        return (clubs, challenges.Count - clubs);
    }

    /// <summary>The number of extra challenges that a club's side has left.</summary>
    public int CountExtraChallengesLeft(Club club, CupTie tie) =>
        SideOf(club.Id, tie) is { } own ? ExtraChallenges - ChallengesUsedBy(own, tie).UsedExtra : 0;

    static bool IsBeaten(int clubId, List<ClubMatch> challenges) =>
        challenges.Exists(match => match.AwayId == clubId && match.WinnerId == match.HomeId);

    public bool IsBeaten(int clubId, CupTie tie) => IsBeaten(clubId, world.MatchesOfTie[tie.Id]);

    /// <summary>
    /// Whether a club can still make challenges for a side. A club whose manager has left the alliance can't, but
    /// others can still challenge it. If the alliance has closed, all its clubs play on.
    /// </summary>
    bool BelongsTo(int clubId, MatchDaySide side) =>
        world.AllianceTable.Find(side.Entry.AllianceId) is not { } alliance
        || world.Alliances.AllianceOf(world.ManagerOf(clubId)) == alliance;

    /// <summary>The reason why a club can't challenge anybody on a match day, or empty if it can.</summary>
    public string WhyNotChallenge(Club club, CupTie tie)
    {
        if (!IsInProgress(tie))
            return OverMessage;
        if (OwnSquadOf(club, tie) == null)
        {
            var alliance = world.Alliances.AllianceOf(world.Managers[club.ManagerId]);
            bool hasJoinedLate = alliance != null && SidesOf(tie).Any(side => side.Entry.AllianceId == alliance.Id);
            return hasJoinedLate
                ? "You joined after this match day had begun. You can play on the next one."
                : "Only members of these two alliances can play on this match day.";
        }
        var opponentIds = SidesOf(tie).Where(side => !side.ClubIds.Contains(club.Id)).SelectMany(side => side.ClubIds);
        if (opponentIds.All(id => IsBeaten(id, tie)))
            return "They've all been beaten already!";
        if (HasChallenged(club.Id, tie) && CountExtraChallengesLeft(club, tie) == 0)
            return "You've used your challenge, and there are no extra ones left.";
        return "";
    }

    /// <summary>Whether a club has already made a challenge on a match day, or can't make one.</summary>
    public bool HasUsedChallenge(Club club, CupTie tie) =>
        WhyNotChallenge(club, tie) != "" || HasChallenged(club.Id, tie);

    /// <summary>The urgent task for a manager who can still make a challenge today, or null if they can't.</summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        if (world.Alliances.AllianceOf(manager) is not { } alliance || CurrentMatchDayOf(alliance) is not { } matchDay)
            return null;
        if (HasUsedChallenge(world.Clubs[manager.ClubId], matchDay))
            return null;
        return new()
        {
            Type = TaskKind.Alliance,
            Title = "Alliance Cup: challenge somebody today",
            PageName = PageNames.AllianceMatchDay,
            PageArguments = PageArguments.OfId(matchDay.Id),
            TimeLeft = world.Clock.SecondsTo(EndOf(matchDay)),
        };
    }

    /// <summary>Plays a match against an opposing club immediately.</summary>
    public ClubMatch Challenge(Club club, CupTie tie, Club other)
    {
        Refusal.ThrowIf(WhyNotChallenge(club, tie));
        if (SideOf(other.Id, tie) is not { } others || others.ClubIds.Contains(club.Id))
            throw new Refusal($"{other.Name} aren't playing us today.");
        if (IsBeaten(other.Id, tie))
            throw new Refusal(Refusals.ClubAlreadyBeaten(other.Name));
        var match = Arrange(tie, club, other);
        Play([match]);
        return match;
    }

    /// <summary>
    /// Plays matches from the first ball to the last at once, so that managers see the result of their challenge
    /// immediately.
    /// </summary>
    void Play(List<ClubMatch> matches)
    {
        world.ClubMatches.Start(matches);
        matches.ForEach(world.ClubMatches.End);
    }

    ClubMatch Arrange(CupTie tie, Club challenger, Club opponent)
    {
        var match = world.ClubMatches.Arrange(AllianceCup.Kind, challenger, opponent, world.Now);
        world.Matches.Edit(match).TieId = tie.Id;
        match.Round = tie.Round;
        match.PitchId = Pitches.PickRandom(world.Dice);
        return match;
    }

    /// <summary>
    /// Counts a finished match. A beaten club is only worth one point, even if two clubs beat it at the same time.
    /// </summary>
    public void RecordResult(ClubMatch match)
    {
        // the challenger is always the match's home club, even if it belongs to the away side of the tie
        bool hasChallengerWon = match.WinnerId == match.HomeId;
        if (!hasChallengerWon || world.CupTies.Find(match.TieId) is not { } tie)
            return;
        var earlierMatches = world
            .MatchesOfTie[tie.Id]
            .FindAll(other => other != match && other.Status == MatchStatus.Ended);
        if (IsBeaten(match.AwayId, earlierMatches))
            return;
        if (tie.HomeClubIds.Contains(match.HomeId))
            world.CupTies.Edit(tie).HomeWins++;
        else
            world.CupTies.Edit(tie).AwayWins++;
    }

    /// <summary>The match days that are being played, or are waiting to be decided.</summary>
    List<CupTie> OpenMatchDays => [.. world.Cups.Where(IsBeingPlayed).SelectMany(MatchDaysIn)];

    static bool IsBeingPlayed(Cup cup) => cup is { Kind: AllianceCup.Kind, IsOpen: false, IsOver: false };

    /// <summary>The match days of a cup's current round.</summary>
    List<CupTie> MatchDaysIn(Cup cup) => world.TiesIn[(cup.Id, cup.Round)];

    /// <summary>Makes computer managers lend players to human members of their alliances.</summary>
    public void PassDay()
    {
        foreach (var side in OpenMatchDays.SelectMany(SidesOf))
        {
            var alliance = world.AllianceTable.Find(side.Entry.AllianceId);
            if (alliance != null && world.Alliances.HasHumanMembers(alliance))
                world.GuestPlayers.LetComputersLend(side.Entry, alliance);
        }
    }

    public long Due => nextCheck;

    /// <summary>
    /// Makes computer managers play over the course of the day, each at a different time. If many matches are due, for
    /// example after a night, only one match day is handled per call, so that managers' requests don't have to wait for
    /// all of them.
    /// </summary>
    public void Run()
    {
        nextCheck = world.Now + WorldClock.Hour;
        foreach (var tie in OpenMatchDays)
        {
            var challenges = NextChallengesIn(tie);
            if (challenges.Count == 0)
                continue;
            nextCheck = world.Now + CupRounds.StepInterval;
            var matches = challenges.ConvertAll(challenge => Arrange(tie, challenge.Club, challenge.Other));
            // if one of them fails, it must still exist afterwards. Otherwise, it would be played again and again
            world.Commit();
            Play(matches);
            return;
        }
    }

    /// <summary>
    /// Called when a match day's time is up. Makes the remaining computer managers play soon, and use up the extra
    /// challenges.
    /// </summary>
    /// <returns>Whether all challenges have been made.</returns>
    public bool TryPlayOut(Cup cup)
    {
        if (MatchDaysIn(cup).TrueForAll(tie => NextChallengesIn(tie).Count == 0))
            return true;
        nextCheck = Math.Min(nextCheck, world.Now + CupRounds.StepInterval);
        return false;
    }

    /// <summary>
    /// The time at which a computer manager plays, as a fraction of the day. Eager managers play early.
    /// </summary>
    float PlayTimeOf(int clubId, CupTie tie)
    {
        // the seed gives a club the same time whenever this is called on the same match day
        float luck = new Dice((ulong)tie.Id << 32 | (uint)clubId).NextSingle();
        bool isEager = Personalities.Of(world.ManagerOf(clubId)) == Personality.Eager;
        var (earliest, range) = isEager ? (0, .3f) : (.2f, .75f);
        return earliest + range * luck;
    }

    /// <summary>
    /// Returns the challenges that computer managers make now. Each club makes one during the day. At its end, clubs
    /// that have already made theirs also use the side's extra challenges.
    /// </summary>
    List<(Club Club, Club Other)> NextChallengesIn(CupTie tie)
    {
        bool isEnding = EndOf(tie) <= world.Now;
        float passed = isEnding ? 1 : 1 - world.Clock.SecondsToTomorrow / (float)WorldClock.Day;
        var challenges = ChooseOpponents(tie, side =>
            ComputerClubsOf(side).Where(id => !HasChallenged(id, tie) && PlayTimeOf(id, tie) < passed)
        );
        if (challenges.Count > 0 || !isEnding)
            return challenges;
        return ChooseOpponents(tie, side =>
        {
            int extraChallengesLeft = ExtraChallenges - ChallengesUsedBy(side, tie).UsedExtra;
            return ComputerClubsOf(side).Where(id => HasChallenged(id, tie)).Take(extraChallengesLeft);
        });
    }

    bool HasChallenged(int clubId, CupTie tie) => world.MatchesOfTie[tie.Id].Exists(match => match.HomeId == clubId);

    IEnumerable<int> ComputerClubsOf(MatchDaySide side) =>
        side.ClubIds.Where(id => !world.IsHumanClub(id) && BelongsTo(id, side));

    /// <summary>Finds opponents for the challengers on both sides.</summary>
    /// <param name="selectChallengers">Selects which of a side's clubs make a challenge.</param>
    List<(Club Club, Club Other)> ChooseOpponents(CupTie tie, Func<MatchDaySide, IEnumerable<int>> selectChallengers)
    {
        var sides = SidesOf(tie);
        return [.. ChooseFor(sides[0], opponents: sides[1]), .. ChooseFor(sides[1], opponents: sides[0])];

        List<(Club Club, Club Other)> ChooseFor(MatchDaySide side, MatchDaySide opponents)
        {
            var challengers = selectChallengers(side).Select(id => world.Clubs[id]).ToList();
            if (challengers.Count == 0)
                return [];
            var unbeaten = opponents.ClubIds.Where(id => !IsBeaten(id, tie)).Select(id => world.Clubs[id]).ToList();
            return PairUp(challengers, unbeaten);
        }
    }

    /// <summary>
    /// Finds a different opponent for each challenger, preferably one whom they can beat. If there are too few
    /// opponents, only the strongest challengers get one.
    /// </summary>
    List<(Club Club, Club Other)> PairUp(List<Club> challengers, List<Club> opponents)
    {
        var strengths = challengers
            .Concat(opponents)
            .ToList()
            .AsParallel()
            .Select(club => (club.Id, Strength.Of(club, world).Total))
            .ToDictionary();
        var challenges = new List<(Club, Club)>();
        foreach (var challenger in challengers.OrderByDescending(club => strengths[club.Id]).Take(opponents.Count))
        {
            float maxStrength = MaxStrengthRatio * strengths[challenger.Id];
            var beatable = opponents.Where(club => strengths[club.Id] <= maxStrength);
            var opponent = beatable.MaxBy(club => strengths[club.Id]) ?? opponents.MinBy(club => strengths[club.Id])!;
            opponents.Remove(opponent);
            challenges.Add((challenger, opponent));
        }
        return challenges;
    }
}

/// <summary>
/// An alliance on a match day: the IDs of the clubs that play for it, and the points that they have scored.
/// </summary>
sealed record MatchDaySide(CupEntry Entry, List<int> ClubIds, int Points);

sealed partial class World
{
    public AllianceMatchDays AllianceMatchDays => field ??= Component<AllianceMatchDays>();
}
