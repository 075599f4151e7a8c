namespace Vantrel.Server;

/// <summary>
/// Chooses the players for a club's five-over matches: six, or eleven if the manager decides every ball, because such a
/// match needs a full set of fielders.
/// </summary>
sealed class FiveOverSides(World world)
{
    public const int Size = LineupRules.Six;

    const int BowlerCount = 3;

    /// <summary>
    /// The index of the bowler for each over. Nobody bowls two overs in a row, or more than two of the five.
    /// </summary>
    static readonly int[] bowlersByOver = [0, 1, 2, 0, 1];

    /// <summary>
    /// A club's side: the players whom the manager has chosen, if they are available, then the best of the others.
    /// Sorted by batting.
    /// </summary>
    public List<Cricketer> SideOf(Club club, int size = Size)
    {
        var squad = world.EligiblePlayersOf(club);
        var chosen = world
            .Managers[club.ManagerId]
            .FiveOvers.PlayerIds.Select(id => squad.Find(player => player.Id == id))
            .OfType<Cricketer>()
            .ToList();
        var firstPlayers = chosen.Count > size ? SortByUse(chosen, size) : chosen;
        var side = firstPlayers.Concat(SortByUse(squad, size)).Distinct().Take(size);
        return [.. side.OrderByDescending(Ratings.Batting)];
    }

    /// <summary>
    /// The number of players on a club's side: eleven if the manager decides every ball and has enough players,
    /// otherwise six.
    /// </summary>
    public int SizeOf(Club club, bool isAimed) =>
        isAimed && SideOf(club, LineupRules.Eleven).Count == LineupRules.Eleven ? LineupRules.Eleven : Size;

    /// <summary>
    /// Sorts a squad so that the first players make the best side: enough good bowlers, followed by the best batsmen. A
    /// side of eleven needs as many bowlers as in any other match, and a wicket-keeper.
    /// </summary>
    static IEnumerable<Cricketer> SortByUse(IEnumerable<Cricketer> squad, int size)
    {
        bool isSix = size == Size;
        var bowlers = squad.OrderByDescending(Ratings.Bowling).Take(isSix ? BowlerCount : LineupRules.MinBowlers);
        var keepers = squad.OrderByDescending(Ratings.Keeping).Take(isSix ? 0 : 1);
        var batsmen = squad.OrderByDescending(Ratings.Batting);
        return bowlers.Concat(keepers).Concat(batsmen).Distinct();
    }

    /// <summary>
    /// The chosen player whom <paramref name="player"/> could replace to make the side stronger. Null if there is none,
    /// or if <paramref name="player"/> is in the side already.
    /// </summary>
    public Cricketer? ReplaceableBy(Cricketer player, Club club)
    {
        var six = SideOf(club);
        bool hasChosen = world.Managers[club.ManagerId].FiveOvers.PlayerIds.Count > 0;
        if (!hasChosen || six.Contains(player))
            return null;
        List<Cricketer> seven = [.. six, player];
        var leastUseful = six.MaxBy(StarsWithout)!;
        return StarsWithout(leastUseful) > StarsWithout(player) ? leastUseful : null;

        float StarsWithout(Cricketer leftOut) => StarsOf(seven.FindAll(other => other != leftOut)).Total;
    }

    /// <summary>
    /// The players who are now clearly better than one whom the manager has chosen, the best first. Only includes
    /// players who would also raise the side's total of stars on the page.
    /// </summary>
    public List<Cricketer> FindBetterThanChosen(Club club)
    {
        var six = SideOf(club);
        return [.. world.EligiblePlayersOf(club).Where(IsClearlyBetter).OrderByDescending(Ratings.Best)];

        bool IsClearlyBetter(Cricketer player)
        {
            var replaced = ReplaceableBy(player, club);
            if (replaced == null || Ratings.Best(player) <= LineupRules.NotableAdvantage * Ratings.Best(replaced))
                return false;
            List<Cricketer> newSix = [.. six.Where(other => other != replaced), player];
            return StarsOf(newSix).Total > StarsOf(six).Total;
        }
    }

    /// <summary>
    /// The player whom the manager should add to the six, and the text that suggests him. Players who haven't been
    /// suggested yet come first. Null and empty if nobody would improve the six.
    /// </summary>
    public (Cricketer? Player, string Advice) AdviceFor(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var player = FindBetterThanChosen(club).MinBy(player => manager.FiveOvers.PassedOver.Contains(player.Id));
        if (player == null)
            return (null, "");
        var replaced = ReplaceableBy(player, club)!;
        return (player, $"{player.Name} could replace {replaced.Name} in your six");
    }

    /// <summary>
    /// The manager's task to replace one of the chosen six with a player who is better now. Null if there is no new
    /// suggestion.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        var (player, advice) = AdviceFor(manager);
        if (player == null || manager.FiveOvers.PassedOver.Contains(player.Id))
            return null;
        return new()
        {
            Type = "SIX",
            Title = advice,
            IconPath = "LevelUp/players",
            PageName = PageNames.FiveOverLineup,
        };
    }

    /// <summary>Adds a player to the six whom the manager has chosen, if that makes them stronger.</summary>
    public void Include(Cricketer newcomer, Club club)
    {
        if (ReplaceableBy(newcomer, club) is not { } replaced)
            return;
        var six = SideOf(club).Where(player => player != replaced).Append(newcomer);
        var manager = world.Managers.Edit(world.Managers[club.ManagerId]);
        manager.FiveOvers.PlayerIds = [.. six.Select(player => player.Id)];
    }

    public Strength StarsOf(Club club, int size = Size) => StarsOf(SideOf(club, size));

    /// <summary>The strength of a club's side today, taking form and fitness into account.</summary>
    public Strength StrengthOf(Club club, int size = Size)
    {
        return StarsOf(SideOf(club, size).ConvertAll(CalculateStarsToday));

        static (float Batting, float Bowling) CalculateStarsToday(Cricketer player)
        {
            float condition = Ratings.Condition(player);
            return (condition * Ratings.Batting(player), condition * Ratings.Bowling(player));
        }
    }

    /// <summary>The strength of a side in a match, taking form and fitness into account.</summary>
    public static float StrengthOf(List<Player> side) =>
        StarsOf(side.ConvertAll(player => (BattingInForm(player), player.GetStarsInForm("bowling_stars")))).Total;

    static float BattingInForm(Player player) => player.GetStarsInForm("batting_stars");

    /// <summary>
    /// The difference in stars between the best batsman and the second-best, taking form and fitness into account.
    /// </summary>
    public float LeadOfBest(Club club, int size) =>
        LeadOfBest(SideOf(club, size).Select(player => Ratings.Condition(player) * Ratings.Batting(player)));

    /// <inheritdoc cref="LeadOfBest(Club, int)"/>
    public static float LeadOfBest(IEnumerable<Player> side) => LeadOfBest(side.Select(BattingInForm));

    static float LeadOfBest(IEnumerable<float> battingStars) =>
        battingStars.OrderDescending().Take(2).ToList() is [var best, var secondBest] ? best - secondBest : 0;

    public static Strength StarsOf(List<Cricketer> side) =>
        StarsOf(side.ConvertAll(player => (Ratings.Batting(player), Ratings.Bowling(player))));

    public static Strength StarsOf(IEnumerable<Player> side) =>
        StarsOf([.. side.Select(player => (player.BattingStars, player.BowlingStars))]);

    /// <summary>The strength of a side. For eleven players, it is calculated as in any other match.</summary>
    static Strength StarsOf(List<(float Batting, float Bowling)> side)
    {
        var (batting, bowling) = side.Count == LineupRules.Eleven ? SideStrength.Of(side) : SideStrength.OfSix(side);
        return new(Rounding.ToHundredths(batting), Rounding.ToHundredths(bowling));
    }

    /// <summary>The line-up of six players for a side led by a computer manager.</summary>
    public static MatchOrder ChooseLineup(IReadOnlyList<Player> six)
    {
        var bowlers = six.OrderByDescending(player => player.BowlingStars).Take(BowlerCount).ToList();
        return new()
        {
            BattingPositions = [.. six.Select((player, i) => BattingPosition.Create(i + 1, player.Id))],
            PlannedOvers = [.. bowlersByOver.Select((bowler, i) => PlannedOver.Create(i + 1, bowlers[bowler].Id))],
            WicketKeeperId = six.MaxBy(player => player.WicketKeepingStars)!.Id,
            CaptainId = six[0].Id,
        };
    }
}

sealed partial class World
{
    public FiveOverSides FiveOverSides => field ??= Component<FiveOverSides>();
}
