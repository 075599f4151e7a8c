namespace Vantrel.Server;

/// <summary>
/// The rules of a cup and of its matches. Each cup has a derived class, which is found automatically.
/// <see cref="CupRounds"/> draws the editions, plans their rounds, and calls <see cref="Reward"/> to pay the prizes. At
/// any time, exactly one edition of each level is open to entries.
/// </summary>
abstract class CupKind(World world) : ClubMatchKind(world)
{
    /// <summary>Explains the result of a match for which <see cref="IsLevelKnockout"/> is true.</summary>
    public const string TieRule = "A tie goes to the home side.";

    /// <summary>The name of the cup that managers see.</summary>
    public abstract string Title { get; }

    public virtual string TitleOf(Cup cup) => Title;

    /// <summary>The name of an edition, capitalized for the beginning of a line.</summary>
    public string HeadingOf(Cup cup) => Format.Capitalized(TitleOf(cup));

    /// <summary>The name of a club's team in an edition, for cups in which a club can have several teams.</summary>
    public virtual string NameOf(Club club, Cup cup) => club.Name;

    /// <summary>The page that shows a cup. <see cref="PageIdOf"/> returns the ID to open it with.</summary>
    public abstract string Page { get; }

    public virtual int PageIdOf(Cup cup, Club club) => cup.Id;

    /// <summary>The code of the trophy that a club gets for its final place, or empty if there is none.</summary>
    public virtual string TrophyOf(Cup cup, int place) => "";

    /// <summary>The levels at which separate cups of this kind are held.</summary>
    public virtual IEnumerable<int> Levels => [0];

    /// <summary>The number of human managers who can enter an edition. When it is full, the next one opens.</summary>
    public virtual int MaxManagers => int.MaxValue;

    /// <summary>The price of an entry, in Glintcoins.</summary>
    public virtual int FeeOf(Cup cup) => 0;

    /// <summary>
    /// The day of the next draw, as counted by <see cref="ActiveDays"/>. 0 if the cup is scheduled by the world's clock
    /// instead.
    /// </summary>
    public virtual int DayOfNextDraw => 0;

    /// <summary>The world time of the next draw.</summary>
    public abstract long GetNextDraw(int level);

    /// <summary>The world time at which a round begins, unless it is postponed.</summary>
    public abstract long StartOf(Cup cup, int round);

    /// <summary>The number of rounds, including those of the groups. Before the draw, this is an estimate.</summary>
    public virtual int RoundsOf(Cup cup) => cup.Rounds;

    /// <summary>
    /// The world time between the planning of a round and its first ball, so that managers can set their line-ups.
    /// </summary>
    public virtual int PlanningLeadTime => 7 * WorldClock.Hour;

    /// <summary>Whether a round is postponed if one of its managers has a playoff match at the same time.</summary>
    public virtual bool WaitsForLeagues => false;

    /// <summary>Whether a single match decides who goes through.</summary>
    public virtual bool HasSingleMatchTies => true;

    /// <summary>
    /// The number of rounds in groups of four, in which everybody meets everybody. All later rounds are knockouts.
    /// </summary>
    public virtual int GroupRounds => 0;

    public bool IsGroupRound(int round) => round < GroupRounds;

    public virtual string NameOfGroupRound(int round) => $"group match {round + 1}";

    /// <summary>How many participants from each group go through.</summary>
    public virtual int WinnersPerGroup => 2;

    /// <summary>Whether each side chooses one of the <see cref="Boosts"/>.</summary>
    public virtual bool HasBoosts => false;

    /// <summary>Whether a match that needs a winner has ended level.</summary>
    public virtual bool IsLevelKnockout(ClubMatch match) =>
        match.WinnerId == Match.NoTeam && !IsGroupRound(match.Round);

    /// <summary>What the winners of the final read in the summary of their match.</summary>
    public virtual string VictoryText => "The cup is ours!";

    /// <summary>Says what has yet to happen in a round once a club has played its own match.</summary>
    public virtual string PendingAfter(ClubMatch match, Club club) => "Other clubs are still to play today";

    /// <summary>The page to open after a match, and the ID to open it with.</summary>
    public virtual (string Page, int Id) PageAfter(ClubMatch match, Club club, Cup cup) => (Page, PageIdOf(cup, club));

    /// <summary>The manager level needed to enter.</summary>
    public virtual int MinLevel => 0;

    public virtual int MaxEntries => int.MaxValue;

    /// <summary>Tells a manager why their club can't enter. Empty if it can.</summary>
    public virtual string WhyNotEnter(Club club, Cup cup)
    {
        if (World.IsHumanClub(club.Id) && Reputations.LevelOf(World.Managers[club.ManagerId]) < MinLevel)
            return $"The {Title} opens at manager level {MinLevel}.";
        if (club.LeagueId == 0)
            return "We have to join a league first.";
        if (cup.IsFull)
            return "All places are taken. The next cup is open!";
        if (World.EntriesIn[cup.Id].Count >= MaxEntries)
            return "All places are taken. The next cup is next season.";
        return "";
    }

    /// <summary>
    /// Returns all participants in the order of the draw. If too few have entered, others are added with
    /// <see cref="CupRounds.Enter(Cup, Club)"/>, so that nobody goes through without a match. An empty list means that
    /// the edition can't be played yet, and stays open until the next draw.
    /// </summary>
    public abstract List<CupEntry> Draw(Cup cup, List<CupEntry> entered);

    /// <summary>Adds computer clubs until the field is full, and draws it by strength.</summary>
    /// <param name="places">The size of the field, which is a power of two.</param>
    protected List<CupEntry> DrawByStrength(Cup cup, List<CupEntry> entered, int places)
    {
        foreach (var (club, strength) in ChooseComputerClubs(cup, places - entered.Count))
        {
            var entry = World.CupRounds.Enter(cup, club);
            entry.Strength = strength;
            if (HasBoosts)
                entry.Boost = World.Dice.Next(1, Boosts.Names.Count + 1);
            entered.Add(entry);
        }
        World.CupRounds.CalculateStrengths(entered);
        return ArrangeByStrength(entered);
    }

    /// <summary>
    /// Chooses computer clubs for a cup. Half of them are the strongest ones, to make the cup worth winning. The other
    /// half are of all strengths.
    /// </summary>
    List<(Club Club, float Strength)> ChooseComputerClubs(Cup cup, int count)
    {
        var weakestFirst = RankComputerClubs(cup);
        int missing = count - weakestFirst.Count;
        if (missing > 0)
        {
            // all clubs are needed, so it doesn't matter that the strength of the new ones isn't known yet
            var newClubs = World.ComputerClubs.FindOrCreate(missing, Pyramid.GetStars(Pyramid.Divisions));
            weakestFirst.AddRange(newClubs.Select(club => (club, 0f)));
        }
        int strongestCount = count / 2;
        int weakerCount = weakestFirst.Count - strongestCount;
        var weaker = PickFromSections(weakestFirst[..weakerCount], count - strongestCount);
        return [.. weaker, .. weakestFirst[weakerCount..]];
    }

    /// <summary>All computer clubs in the leagues, with the strength that they would have in a cup, weakest first.</summary>
    List<(Club Club, float Strength)> RankComputerClubs(Cup cup) =>
        World
            .Clubs.Where(club => club.LeagueId != 0 && !World.IsHumanClub(club.Id))
            .ToList()
            .AsParallel()
            .Select(club => (Club: club, Strength: StrengthOf(new() { CupId = cup.Id, ClubId = club.Id })))
            .OrderBy(candidate => candidate.Strength)
            .ThenBy(candidate => candidate.Club.Id)
            .ToList();

    /// <summary>
    /// Divides a list into sections of about the same length, and picks one item from each at random. In a list that is
    /// sorted by strength, this picks clubs of all strengths.
    /// </summary>
    List<T> PickFromSections<T>(List<T> items, int sectionCount)
    {
        var picked = new List<T>();
        for (int section = 0; section < sectionCount; section++)
            picked.Add(items[World.Dice.Next(StartOf(section), StartOf(section + 1))]);
        return picked;

        int StartOf(int section) => (int)((long)section * items.Count / sectionCount);
    }

    /// <summary>
    /// Puts the participants in the order of the draw. Clubs of similar strength meet first, and each quarter of the
    /// draw contains clubs of all strengths. A little luck keeps the same clubs from meeting every time.
    /// </summary>
    List<CupEntry> ArrangeByStrength(List<CupEntry> entries)
    {
        const int Quarters = 4;
        const float Luck = .1f;
        var weakestFirst = entries
            .ConvertAll(entry => (Entry: entry, Strength: entry.Strength * (1 + Luck * World.Dice.NextSingle())))
            .OrderBy(ranked => ranked.Strength)
            .Select(ranked => ranked.Entry);
        int clubsPerGroup = GroupRounds > 0 ? CupRounds.ClubsPerGroup : 1;
        var groups = weakestFirst.Chunk(clubsPerGroup).ToList();
        var draw = new List<CupEntry>();
        for (int quarter = 0; quarter < Quarters; quarter++)
        for (int group = quarter; group < groups.Count; group += Quarters)
            draw.AddRange(groups[group]);
        return draw;
    }

    public virtual float StrengthOf(CupEntry entry) => Strength.OfBest(World.Clubs[entry.ClubId], World).Total;

    /// <summary>
    /// Called when the time for a round is up. Plays any matches that are still missing before the round can be
    /// decided.
    /// </summary>
    /// <returns>False if more time is needed. The method is then called again a little later.</returns>
    public virtual bool TryPlayOut(Cup cup) => true;

    /// <summary>Called for each tie when a round is over, before its winners are determined.</summary>
    public virtual void OnTieCompleted(Cup cup, CupTie tie) { }

    /// <summary>
    /// Called when a participant has been knocked out or has won the cup, to pay the prize for the place.
    /// </summary>
    /// <param name="place">1 for the winner, 2 for the runner-up, 3 for both losers of the semi-finals, then 5, 9 and
    /// so on.</param>
    public abstract void Reward(Cup cup, CupEntry entry, int place);

    /// <summary>Pays the prize for a place to the managers of a participant, and tells them the result.</summary>
    /// <param name="category">The <see cref="MoneyKind"/> in the club's accounts.</param>
    /// <param name="otherPrizes">Further prizes, which have already been paid.</param>
    protected void Pay(
        Cup cup,
        CupEntry entry,
        int place,
        int money,
        int reputation = 0,
        string category = MoneyKind.Cups,
        KitRewards? otherPrizes = null
    )
    {
        foreach (var club in entry.ClubIds.Where(World.IsHumanClub).Select(id => World.Clubs[id]))
            Pay(cup, entry, club, place, money, reputation, category, otherPrizes);
    }

    /// <summary>Pays a prize to one of the entry's clubs.</summary>
    protected void Pay(
        Cup cup,
        CupEntry entry,
        Club club,
        int place,
        int money,
        int reputation = 0,
        string category = MoneyKind.Cups,
        KitRewards? otherPrizes = null
    )
    {
        string reason =
            place == 1 ? $"Won the {TitleOf(cup)}" : $"{HeadingOf(cup)}: {World.CupRounds.NameOfLastRound(cup, entry)}";
        World.Bank.Pay(club, money, category, reason);
        AddToLastMatch(cup, club, money);
        World.Reputations.Earn(World.Managers[club.ManagerId], reputation, reason);
        World.CupNews.NotifyOfEnd(cup, entry, club, place, money, reputation, otherPrizes);
    }

    /// <summary>Includes a prize in the summary of the club's last match, which decided its place.</summary>
    void AddToLastMatch(Cup cup, Club club, int money)
    {
        var lastMatch = World
            .MatchesOf(club.Id)
            .Where(match => World.CupRounds.CupOf(match) == cup)
            .MaxBy(match => match.StartsAt);
        if (lastMatch != null)
            World.Matches.Edit(lastMatch).Prize += money;
    }

    /// <summary>Called when an edition opens to entries.</summary>
    public virtual void OnOpened(Cup cup) { }

    /// <summary>Called when the matches of a round have been planned.</summary>
    public virtual void OnRoundPlanned(Cup cup)
    {
        bool isFirstKnockoutRound = cup.Round == GroupRounds;
        if (cup.Round == 0 || isFirstKnockoutRound)
            World.CupNews.NotifyOfDraw(cup);
    }

    /// <summary>Whether the record of an edition is kept when its entries and ties are deleted.</summary>
    public virtual bool IsRemembered(Cup cup) => false;

    /// <summary>
    /// Called when the entries and ties of an edition have been deleted, to delete any other data that is stored for
    /// it.
    /// </summary>
    public virtual void OnRemoved(Cup cup) { }

    /// <summary>The clubs in each match of a tie. The home side of the tie is at home in all of them.</summary>
    protected virtual IEnumerable<(Club Home, Club Away)> Pairs(CupTie tie) =>
        [(World.Clubs[World.CupEntries[tie.HomeId].ClubId], World.Clubs[World.CupEntries[tie.AwayId].ClubId])];

    /// <summary>The pitch for one of a tie's matches, which are numbered from 0.</summary>
    protected virtual int PitchOf(int number) => Pitches.PickRandom(World.Dice);

    /// <summary>
    /// Plans the matches of a tie. If it plans none, managers can play when they like until the round is over.
    /// </summary>
    public virtual List<ClubMatch> Arrange(CupTie tie)
    {
        var matches = new List<ClubMatch>();
        foreach (var (number, (home, away)) in Pairs(tie).Index())
        {
            var match = World.Matches.Edit(World.ClubMatches.Arrange(Name, home, away, tie.StartsAt));
            match.TieId = tie.Id;
            match.Round = tie.Round;
            match.PitchId = PitchOf(number);
            matches.Add(match);
        }
        return matches;
    }

    public override string LineupType => Lineups.ForCups;

    /// <summary>Always 0, because there are so many cup matches that they would wear out a squad in a week.</summary>
    public override float TirednessFrom(ClubMatch match) => 0;

    /// <summary>The reputation that a club's manager gets for a finished match.</summary>
    public virtual int ReputationOf(ClubMatch match, Club club) =>
        Reputations.PointsForResult(hasWon: match.WinnerId == club.Id, isTie: match.WinnerId == Match.NoTeam);

    public override void RecordResult(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        AddToGroupTable(match, club, own, other);
        if (!World.IsHumanClub(club.Id))
            return;
        var cup = World.CupRounds.CupOf(match)!;
        string opponent = World.Clubs[match.OpponentOf(club.Id)].Name;
        string reason = $"{HeadingOf(cup)} against {opponent}";
        World.Reputations.Earn(World.Managers[club.ManagerId], ReputationOf(match, club), reason);
        World.CupNews.NotifyOfResult(club, match);
    }

    void AddToGroupTable(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        if (IsGroupRound(match.Round) && World.CupRounds.EntryOf(match, club) is { Standing: not null } entry)
            World.CupEntries.Edit(entry).Standing!.Add(own, other, match.WinnerId);
    }

    public override void AdjustPlayers(ClubMatch match, Club club, List<Player> players) =>
        Boosts.Apply(players, World.CupRounds.EntryOf(match, club)?.Boost ?? 0);

    public override void Close(ClubMatch match) => World.CupRounds.RecordResult(match);

    public override void CountOnly(ClubMatch match)
    {
        foreach (int clubId in match.ClubIds)
            AddToGroupTable(match, World.Clubs[clubId], new(), new());
        World.CupRounds.RecordResult(match);
    }
}
