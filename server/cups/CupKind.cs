namespace Vantrel.Server;

/// <summary>
/// The rules of a cup, and those of its matches. A new cup is a class of its own, which is found by itself; <see cref="CupRounds"/>
/// has it drawn, played and paid. Exactly one edition of each level is open to entries at any time.
/// </summary>
abstract class CupKind(World world) : ClubMatchKind(world)
{
    /// <summary>Told with a match that <see cref="LacksWinner"/>.</summary>
    public const string TieRule = "A tie goes to the home side.";

    /// <summary>As managers call it.</summary>
    public abstract string Title { get; }

    /// <summary>What one of its editions is called.</summary>
    public virtual string TitleOf(Cup cup) => Title;

    /// <summary>The same at the beginning of a line.</summary>
    public string HeadingOf(Cup cup) => Format.Capitalized(TitleOf(cup));

    /// <summary>What a club is called in one of them, where it can have several teams.</summary>
    public virtual string NameOf(Club club, Cup cup) => club.Name;

    /// <summary>The page that tells of a cup, and what it gets: the number of the cup, unless it needs another, or none.</summary>
    public abstract string Page { get; }
    public virtual int PageIdOf(Cup cup, Club club) => cup.Id;

    /// <summary>The code of the trophy that a place brings into the club's cabinet; empty: none.</summary>
    public virtual string TrophyOf(Cup cup, int place) => "";

    /// <summary>Of each there is a cup of its own.</summary>
    public virtual IEnumerable<int> Levels => [0];

    /// <summary>When so many managers have entered, the next edition opens beside it.</summary>
    public virtual int MostManagers => int.MaxValue;

    /// <summary>In Glintcoins.</summary>
    public virtual int FeeOf(Cup cup) => 0;

    /// <summary>The same as <see cref="NextDraw"/> as one of the <see cref="PeopleDays"/>, for a cup that goes by these.</summary>
    public virtual int DayOfNextDraw => 0;

    /// <summary>When the next edition is drawn that is still to come.</summary>
    public abstract long NextDraw(int level);

    /// <summary>When a round begins, unless it has to wait.</summary>
    public abstract long StartOf(Cup cup, int round);

    /// <summary>With those of the groups. Before the draw, as many as it will probably have.</summary>
    public virtual int RoundsOf(Cup cup) => cup.Rounds;

    /// <summary>How long before its first ball a round is planned: so long managers have for their line-ups.</summary>
    public virtual int Notice => 7 * WorldClock.Hour;

    /// <summary>Whether its rounds can meet the playoffs: then they wait for managers who play there.</summary>
    public virtual bool WaitsForLeagues => false;

    /// <summary>Whether one match says who goes on.</summary>
    public virtual bool IsDecidedByOne => true;

    /// <summary>Rounds in groups of four, in which everybody meets everybody; the others are knockouts.</summary>
    public virtual int GroupRounds => 0;

    public virtual string NameOfGroupRound(int round) => $"group match {round + 1}";

    /// <summary>So many of a group go on.</summary>
    public virtual int WinnersOfAGroup => 2;

    /// <summary>Each side chooses one of the <see cref="Boosts"/>.</summary>
    public virtual bool HasBoosts => false;

    /// <summary>It had to have one, and ended level.</summary>
    public bool LacksWinner(LeagueMatch match) => match.WinnerId == Match.NoTeam && match.Round >= GroupRounds;

    /// <summary>What a club's round still waits for when its match is over.</summary>
    public virtual string PendingAfter(LeagueMatch match, Club club) => "Others still play for us today";

    /// <summary>Where a club goes on after a match.</summary>
    public virtual (string Page, int Id) PageAfter(LeagueMatch match, Club club, Cup cup) => (Page, PageIdOf(cup, club));

    /// <summary>The manager level that opens it.</summary>
    public virtual int FirstLevel => 0;

    /// <summary>So many can enter an edition.</summary>
    public virtual int MostEntries => int.MaxValue;

    /// <summary>Why a club may not enter, in words for its manager; empty when it may.</summary>
    public virtual string WhyNot(Club club, Cup cup) =>
        World.IsManaged(club.Id) && Reputations.LevelOf(World.Managers[club.ManagerId]) < FirstLevel ? $"The {Title} opens at manager level {FirstLevel}."
        : club.LeagueId == 0 ? "First we need a place in a league."
        : cup.IsFull ? "All places are taken. The next cup is open!"
        : World.EntriesIn[cup.Id].Count >= MostEntries ? "All places are taken. The next cup comes with the next season."
        : "";

    /// <summary>
    /// The whole field in its places: those who have entered, and others whom <see cref="CupRounds.Enter(Cup, Club)"/> takes in. So many that
    /// nobody goes through without a match, and nobody when the edition isn't played: then it stays open until the next draw.
    /// </summary>
    public abstract List<CupEntry> Draw(Cup cup, List<CupEntry> entered);

    /// <summary>
    /// Fills one half of the field with the strongest clubs, who make a cup worth winning, and the other with clubs of all strengths. Everybody meets
    /// his equals first: there are four quarters like the whole field, and in each of them neighbours in strength begin together, as a pair or a group.
    /// With a little luck, or the same clubs would meet each time.
    /// </summary>
    /// <param name="places">A power of two.</param>
    protected List<CupEntry> DrawByStrength(Cup cup, List<CupEntry> entered, int places)
    {
        const int Quarters = 4;
        const float Luck = .1f;
        var others = World.Clubs.Where(club => club.LeagueId != 0 && !World.IsManaged(club.Id)).ToList().AsParallel()
            .Select(club => (Club: club, Strength: StrengthOf(new() { CupId = cup.Id, ClubId = club.Id })))
            .OrderBy(other => other.Strength).ThenBy(other => other.Club.Id).ToList();
        int free = places - entered.Count;
        if (free > others.Count)
            others.AddRange(World.ComputerClubs.Find(free - others.Count, Pyramid.Stars(Pyramid.Divisions)).Select(club => (club, 0f)));
        int strongest = free / 2, spread = free - strongest, weaker = others.Count - strongest;
        var chosen = Enumerable.Range(0, spread).Select(i => World.Dice.Between((int)((long)i * weaker / spread), (int)((i + 1L) * weaker / spread)))
            .Concat(Enumerable.Range(weaker, strongest)).Select(i => others[i]).ToList();
        foreach (var (club, strength) in chosen)
        {
            var entry = World.CupRounds.Enter(cup, club);
            entry.Strength = strength;
            if (HasBoosts) entry.Boost = World.Dice.Between(1, Boosts.Names.Count + 1);
            entered.Add(entry);
        }
        World.CupRounds.Weigh(entered);
        var field = entered.ConvertAll(entry => (Entry: entry, Lot: entry.Strength * (1 + Luck * World.Dice.Part())))
            .OrderBy(one => one.Lot).Select(one => one.Entry).ToList();
        var equals = field.Chunk(GroupRounds > 0 ? CupRounds.ClubsOfAGroup : 1).ToList();
        return [.. Enumerable.Range(0, Quarters).SelectMany(quarter => equals.Where((_, i) => i % Quarters == quarter)).SelectMany(group => group)];
    }

    public virtual float StrengthOf(CupEntry entry) => Strength.Of(World.Clubs[entry.ClubId], World).Total;

    /// <summary>The time of a round is over. Has done what is left to do before it can be decided.</summary>
    /// <returns>False: that takes a little longer.</returns>
    public virtual bool PlayOut(Cup cup) => true;

    /// <summary>The round is over. Does what is left to do for one of its ties, before those are known who go on.</summary>
    public virtual void Decide(Cup cup, CupTie tie) { }

    /// <summary>Somebody is out, or has won: he gets what his place is worth.</summary>
    /// <param name="place">1 for the winner, 2 for the other one of the final, 3 for both losers of the semi-finals, then 5, 9 and so on.</param>
    public abstract void Reward(Cup cup, CupEntry entry, int place);

    /// <summary>The manager of a club gets what its place is worth, and is told how far they have come.</summary>
    /// <param name="category">Of the bank.</param>
    /// <param name="won">What else he has won. It is booked already.</param>
    protected void Pay(Cup cup, CupEntry entry, int place, int money, int reputation = 0, string category = MoneyKind.Cups, ChestRewardsData? won = null)
    {
        foreach (var club in entry.Clubs.Where(World.IsManaged).Select(id => World.Clubs[id])) Pay(cup, entry, club, place, money, reputation, category, won);
    }

    /// <summary>The same for one of several clubs that play together.</summary>
    protected void Pay(
        Cup cup, CupEntry entry, Club club, int place, int money, int reputation = 0, string category = MoneyKind.Cups, ChestRewardsData? won = null)
    {
        string reason = place == 1 ? $"Won the {TitleOf(cup)}" : $"{HeadingOf(cup)}: {World.CupRounds.LastOf(cup, entry)}";
        World.Bank.Pay(club, money, category, reason);
        if (World.MatchesOf(club.Id).Where(match => World.CupRounds.CupOf(match) == cup).MaxBy(match => match.StartsAt) is { } last)
            World.Matches.Change(last).Prize += money;
        World.Reputations.Earn(World.Managers[club.ManagerId], reputation, reason);
        World.CupNews.TellEnd(cup, entry, club, place, money, reputation, won);
    }

    /// <summary>An edition can be entered, from now on and until its draw.</summary>
    public virtual void Open(Cup cup) { }

    /// <summary>The matches of a round are planned.</summary>
    public virtual void Announce(Cup cup)
    {
        if (cup.Round == 0 || cup.Round == GroupRounds) World.CupNews.TellDraw(cup);
    }

    /// <summary>Whether an edition is told of when its matches have been forgotten.</summary>
    public virtual bool IsRemembered(Cup cup) => false;

    /// <summary>Its entries and ties have gone; drops what else is kept for it.</summary>
    public virtual void Forget(Cup cup) { }

    /// <summary>The matches of a tie. The home side of each is that of the tie.</summary>
    protected virtual IEnumerable<(Club Home, Club Away)> Pairs(CupTie tie) =>
        [(World.Clubs[World.CupEntries[tie.HomeId].ClubId], World.Clubs[World.CupEntries[tie.AwayId].ClubId])];

    /// <summary>The pitch of a match, by its number in the tie.</summary>
    protected virtual int PitchOf(int number) => Pitches.Any(World.Dice);

    /// <summary>Plans the matches of a tie. Where there are none, managers play when they like until the round is over.</summary>
    public virtual List<LeagueMatch> Arrange(CupTie tie) => [.. Pairs(tie).Select((pair, number) =>
    {
        var match = World.Matches.Change(World.ClubMatches.Arrange(Name, pair.Home, pair.Away, tie.StartsAt));
        (match.TieId, match.Round, match.PitchId) = (tie.Id, tie.Round, PitchOf(number));
        return match;
    })];

    public override string Lineup => Orders.ForCups;

    /// <summary>Cups are many: nobody is tired by them, or a squad would be worn out in a week.</summary>
    public override float TirednessFrom(LeagueMatch match) => 0;

    /// <summary>What a match that is over brings a club's manager.</summary>
    public virtual int ReputationOf(LeagueMatch match, Club club) =>
        Reputations.OfAResult(hasWon: match.WinnerId == club.Id, isTie: match.WinnerId == Match.NoTeam);

    public override void Enter(LeagueMatch match, Club club, MatchInning own, MatchInning other)
    {
        if (World.CupRounds.EntryOf(match, club) is { Standing: not null } entry && match.Round < GroupRounds)
            World.CupEntries.Change(entry).Standing!.Add(own, other, match.WinnerId);
        if (!World.IsManaged(club.Id)) return;
        World.Reputations.Earn(World.Managers[club.ManagerId], ReputationOf(match, club),
            $"{HeadingOf(World.CupRounds.CupOf(match)!)} against {World.Clubs[match.OpponentOf(club.Id)].Name}");
        World.CupNews.TellResult(club, match);
    }

    public override void Lift(LeagueMatch match, Club club, List<Player> players) => Boosts.Lift(players, World.CupRounds.EntryOf(match, club)?.Boost ?? 0);

    public override void Close(LeagueMatch match) => World.CupRounds.Note(match);

    public override void CallOff(LeagueMatch match) => World.CupRounds.Note(match);
}
