namespace Vantrel.Server;

/// <summary>
/// Chooses the players for a club's five-over matches: six, or eleven if the manager decides every ball, because such a
/// match needs a full set of fielders.
/// </summary>
sealed class FiveOverSides(World world)
{
    public const int Size = LineupRules.Six;

    const int Bowlers = 3;

    // the bowler of each over: nobody bowls two in a row, or more than two of the five
    static readonly int[] overs = [0, 1, 2, 0, 1];

    /// <summary>
    /// A club's side: the players whom the manager has chosen, if they are available, then the best of the others.
    /// Sorted by batting.
    /// </summary>
    public List<Cricketer> Of(Club club, int size = Size)
    {
        var squad = world.EligiblePlayersOf(club);
        var chosen = world
            .Managers[club.ManagerId]
            .FiveOvers.PlayerIds.Select(id => squad.Find(player => player.Id == id))
            .OfType<Cricketer>()
            .ToList();
        return
        [
            .. (chosen.Count > size ? Best(chosen, size) : chosen)
                .Concat(Best(squad, size))
                .Distinct()
                .Take(size)
                .OrderByDescending(Ratings.Batting),
        ];
    }

    /// <summary>
    /// The number of players on a club's side: eleven if the manager decides every ball and has enough players,
    /// otherwise six.
    /// </summary>
    public int SizeOf(Club club, bool isAimed) =>
        isAimed && Of(club, LineupRules.Eleven).Count == LineupRules.Eleven ? LineupRules.Eleven : Size;

    /// <summary>
    /// Sorts a squad so that the first players make the best side: enough good bowlers, followed by the best batsmen. A
    /// side of eleven needs as many bowlers as in any other match, and a wicket-keeper.
    /// </summary>
    static IEnumerable<Cricketer> Best(IReadOnlyCollection<Cricketer> squad, int size = Size) =>
        squad
            .OrderByDescending(Ratings.Bowling)
            .Take(size == Size ? Bowlers : LineupRules.MinBowlers)
            .Concat(squad.OrderByDescending(Ratings.Keeping).Take(size == Size ? 0 : 1))
            .Concat(squad.OrderByDescending(Ratings.Batting))
            .Distinct();

    /// <summary>
    /// The chosen player whom <paramref name="player"/> could replace to make the side stronger. Null if there is none,
    /// or if <paramref name="player"/> is in the side already.
    /// </summary>
    public Cricketer? ReplaceableBy(Cricketer player, Club club)
    {
        var six = Of(club);
        if (world.Managers[club.ManagerId].FiveOvers.PlayerIds.Count == 0 || six.Contains(player))
            return null;
        var worst = six.MaxBy(StrengthWithout)!;
        return StrengthWithout(worst) > StrengthWithout(player) ? worst : null;

        float StrengthWithout(Cricketer one) => StarsOf([.. six.Append(player).Where(other => other != one)]).Total;
    }

    /// <summary>
    /// The players who are now clearly better than one whom the manager has chosen, the best first. Only includes
    /// players who would also raise the side's total of stars on the page.
    /// </summary>
    public List<Cricketer> BetterThanChosen(Club club)
    {
        var six = Of(club);
        return
        [
            .. world
                .EligiblePlayersOf(club)
                .Where(player =>
                    ReplaceableBy(player, club) is { } worse
                    && BestSkillOf(player) > LineupRules.NotableAdvantage * BestSkillOf(worse)
                    && StarsOf([.. six.Where(other => other != worse), player]).Total > StarsOf(six).Total
                )
                .OrderByDescending(BestSkillOf),
        ];
    }

    /// <summary>
    /// The player whom the manager should add to the six, and the text that suggests him. Players who haven't been
    /// suggested yet come first. Null and empty if nobody would improve the six.
    /// </summary>
    public (Cricketer? Player, string Advice) AdviceFor(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var missed = BetterThanChosen(club).MinBy(player => manager.FiveOvers.PassedOver.Contains(player.Id));
        return missed == null
            ? (null, "")
            : (missed, $"{missed.Name} could replace {ReplaceableBy(missed, club)!.Name} in your six");
    }

    /// <summary>
    /// The manager's task to replace one of the chosen six with a player who is better now. Null if there is no new
    /// suggestion.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        var (player, advice) = AdviceFor(manager);
        return player == null || manager.FiveOvers.PassedOver.Contains(player.Id)
            ? null
            : new()
            {
                Type = "SIX",
                Title = advice,
                IconPath = "LevelUp/players",
                PageName = PageNames.FiveOverLineup,
            };
    }

    static float BestSkillOf(Cricketer player) => Math.Max(Ratings.Batting(player), Ratings.Bowling(player));

    public void Include(Cricketer player, Club club)
    {
        if (ReplaceableBy(player, club) is not { } worse)
            return;
        var six = Of(club).Where(other => other != worse).Append(player);
        world.Managers.Edit(world.Managers[club.ManagerId]).FiveOvers.PlayerIds = [.. six.Select(one => one.Id)];
    }

    public Strength StarsOf(Club club, int size = Size) => StarsOf(Of(club, size));

    /// <summary>The strength of a club's side today, taking form and fitness into account.</summary>
    public Strength StrengthOf(Club club, int size = Size) =>
        StarsOf(
            Of(club, size)
                .ConvertAll(player =>
                {
                    float condition = Ratings.Condition(player);
                    return (condition * Ratings.Batting(player), condition * Ratings.Bowling(player));
                })
        );

    /// <summary>The strength of a side in a match, taking form and fitness into account.</summary>
    public static float StrengthOf(IEnumerable<Player> side) =>
        StarsOf([
            .. side.Select(player => (player.GetStarsInForm("batting_stars"), player.GetStarsInForm("bowling_stars"))),
        ]).Total;

    /// <summary>
    /// The difference in stars between the best batsman and the second-best, taking form and fitness into account.
    /// </summary>
    public float LeadOfBest(Club club, int size) =>
        LeadOfBest(Of(club, size).Select(player => Ratings.Condition(player) * Ratings.Batting(player)));

    /// <inheritdoc cref="LeadOfBest(Club, int)"/>
    public static float LeadOfBest(IEnumerable<Player> side) =>
        LeadOfBest(side.Select(player => player.GetStarsInForm("batting_stars")));

    static float LeadOfBest(IEnumerable<float> batting) =>
        batting.OrderDescending().Take(2).ToList() is [var best, var next] ? best - next : 0;

    public static Strength StarsOf(List<Cricketer> side) =>
        StarsOf(side.ConvertAll(player => (Ratings.Batting(player), Ratings.Bowling(player))));

    public static Strength StarsOf(IEnumerable<Player> side) =>
        StarsOf([.. side.Select(player => (player.BattingStars, player.BowlingStars))]);

    /// <summary>The strength of a side. For eleven players, it is calculated as in any other match.</summary>
    static Strength StarsOf(List<(float Batting, float Bowling)> side)
    {
        var (batting, bowling) = side.Count == LineupRules.Eleven ? SideStrength.Of(side) : SideStrength.OfSix(side);
        return new(Rounding.Hundredths(batting), Rounding.Hundredths(bowling));
    }

    /// <summary>The line-up of six players for a side led by a computer manager.</summary>
    public static MatchOrder ChooseLineup(IReadOnlyList<Player> six)
    {
        var bowlers = six.OrderByDescending(player => player.BowlingStars).Take(Bowlers).ToList();
        return new()
        {
            BattingPositions = [.. six.Select((player, i) => BattingPosition.Create(i + 1, player.Id))],
            PlannedOvers = [.. overs.Select((place, i) => PlannedOver.Create(i + 1, bowlers[place].Id))],
            WicketKeeperId = six.MaxBy(player => player.WicketKeepingStars)!.Id,
            CaptainId = six[0].Id,
        };
    }
}

sealed partial class World
{
    public FiveOverSides FiveOverSides => field ??= Component<FiveOverSides>();
}
