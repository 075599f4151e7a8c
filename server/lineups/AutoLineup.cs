namespace Vantrel.Server;

/// <summary>Chooses a club's eleven if its manager has saved no line-up. Always used for computer managers.</summary>
static class AutoLineup
{
    const int BowlersPerSide = 5;

    /// <summary>
    /// The weight of batting, relative to bowling, when bowlers are chosen. Compared with simply choosing the five best
    /// bowlers, this raises the win rate by up to three percentage points, depending on the division. A weight of .45
    /// gains as much, and one of .15 slightly less.
    /// </summary>
    public const float BowlerBattingWeight = .3f;

    /// <summary>How much wicket-keeping counts, compared with batting, when the keeper is chosen.</summary>
    public const float KeepingWeight = 2;

    /// <summary>
    /// The pitch only decides the toss if the help that it gives the bowlers differs by at least this much between the
    /// innings. Otherwise the captain can choose.
    /// </summary>
    const float CloseCall = 12;

    /// <summary>
    /// The bowling plans that computer managers start from: the index of the bowler for each over. Seamers come before
    /// spinners, and the best of each kind first. Nobody bowls two overs in a row, or more than four in all.
    /// </summary>
    static readonly int[][] bowlingPlans =
    [
        // the two best seamers get the new ball and the last overs
        [0, 1, 0, 1, 0, 2, 3, 4, 2, 3, 4, 2, 3, 4, 2, 3, 4, 1, 0, 1],
        // two spinners bowl in turn between the seamers
        [0, 1, 0, 1, 2, 1, 3, 4, 3, 4, 3, 4, 3, 4, 2, 0, 2, 1, 0, 2],
        // everybody bowls his overs in one long spell
        [0, 1, 0, 1, 0, 1, 0, 2, 3, 2, 3, 4, 3, 4, 3, 4, 2, 4, 2, 1],
        // a spinner opens
        [0, 4, 0, 1, 2, 1, 2, 4, 3, 4, 3, 0, 3, 4, 3, 2, 1, 2, 0, 1],
        // a new bowler after almost every over
        [0, 1, 2, 0, 3, 4, 1, 3, 4, 2, 3, 4, 2, 3, 1, 4, 0, 2, 1, 0],
    ];

    /// <param name="pitch">The pitch, which affects the choice of bowlers. Null for a neutral one.</param>
    /// <param name="weakness">How much worse the opponents bat against spin than against seam, as a fraction.</param>
    /// <param name="temper">A number that makes computer managers differ in how boldly they bat, who bowls when, when
    /// they take the powerplay, and what they choose at the toss if the pitch doesn't decide it. See
    /// <see cref="TemperOf"/>. 0 makes the choices that win the most matches.</param>
    public static MatchOrder Choose(
        IReadOnlyList<Player> squad,
        PitchDetails? pitch = null,
        float weakness = 0,
        int temper = 0
    )
    {
        var keeper = ChooseKeeper(squad, BowlingOf);
        var eleven = ChooseEleven(squad, keeper, BowlingOf);
        // chooses the bowlers again from the whole eleven, as one of the batsmen may bowl better than a bowler who was
        // chosen for his batting. Seamers come first, because they get the new ball
        var bowlers = eleven
            .Where(player => player != keeper)
            .OrderByDescending(BowlingOf)
            .Take(BowlersPerSide)
            .OrderBy(player => player.IsSpinner())
            .ThenByDescending(player => BowlerValueOf(BowlingOf(player), BattingOf(player)))
            .ToList();
        // the keeper was chosen for his batting too, so another player may keep wicket better
        var bestKeeper = eleven.Except(bowlers).MaxBy(player => AdjustStars(player, player.WicketKeepingStars))!;
        int[] plan = ChooseBowlingPlan(temper, seamers: bowlers.Count(player => !player.IsSpinner()));
        var order = new MatchOrder
        {
            BattingPositions = [.. eleven.Select((player, i) => BattingPosition.Create(i + 1, player.Id))],
            PlannedOvers =
            [
                .. plan.Select((bowler, i) => PlannedOver.Create(i + 1, bowlers[bowler % bowlers.Count].Id)),
            ],
            WicketKeeperId = bestKeeper.Id,
            CaptainId = eleven.MaxBy(player => player.GetExperienceValue())!.Id,
            PowerplayOver = 1 + temper % 3,
            Toss = TossOn(pitch, bowlers) ?? ChooseToss(temper),
        };
        SetBattingPlan(order, temper);
        var batsmen = eleven.Except(bowlers).Where(player => player != bestKeeper);
        ShareOvers(order, bowlers, batsmen, BowlingOf, temper);
        return order;

        // how well a player bowls on this pitch against these opponents
        float BowlingOf(Player player)
        {
            float spinFactor = (pitch?.Spin ?? 100) / 100f * (1 + weakness);
            float seamFactor = (pitch?.Seam ?? 100) / 100f;
            return AdjustStars(player, player.BowlingStars) * (player.IsSpinner() ? spinFactor : seamFactor);
        }
    }

    /// <summary>
    /// The temper of a club's manager in a match, or in general if <paramref name="match"/> is null. Differs between
    /// matches, so that a club doesn't play all of them alike.
    /// </summary>
    public static int TemperOf(int clubId, ClubMatch? match)
    {
        // the IDs of a club's matches are often evenly spaced, which would give it the same habits all season
        var dice = new Dice((ulong)(clubId + (match?.Id ?? 0)));
        return dice.Next(1, int.MaxValue);
    }

    /// <summary>
    /// Chooses one of the plans, and swaps some overs that are close together, so that opponents can't foresee who bowls
    /// when.
    /// </summary>
    /// <param name="seamers">The number of seamers among the bowlers.</param>
    static int[] ChooseBowlingPlan(int temper, int seamers)
    {
        const int MaxDistance = 3;
        int[] plan = [.. bowlingPlans[temper % bowlingPlans.Length]];
        if (temper == 0)
            return plan;
        var dice = new Dice((ulong)temper);
        for (int over = 0; over < plan.Length; over++)
        {
            int otherOver = Math.Min(over + dice.Next(1, MaxDistance + 1), plan.Length - 1);
            TrySwapOvers(plan, over, otherOver);
        }
        SaveSeamersForLastOvers(plan, seamers);
        return plan;
    }

    /// <summary>Swaps two overs of a bowling plan, unless somebody would then bowl two in a row.</summary>
    static void TrySwapOvers(int[] plan, int over, int otherOver)
    {
        Swap();
        bool bowlsTwiceInARow = plan.Zip(plan.Skip(1)).Any(pair => pair.First == pair.Second);
        if (bowlsTwiceInARow)
            Swap();

        void Swap() => (plan[over], plan[otherOver]) = (plan[otherOver], plan[over]);
    }

    /// <summary>
    /// Lets spinners bowl in the middle of the innings rather than at the end, as real captains do. Seamers still get
    /// the new ball.
    /// </summary>
    /// <param name="seamers">The number of seamers. The plan counts them before the spinners.</param>
    static void SaveSeamersForLastOvers(int[] plan, int seamers)
    {
        const int LastOvers = 4;
        int middleEnd = plan.Length - LastOvers;
        for (int over = plan.Length - 1; over >= middleEnd; over--)
        for (int middleOver = MatchInnings.NewBallOvers; middleOver < middleEnd; middleOver++)
        {
            bool isSpinAtEnd = plan[over] >= seamers;
            bool isSeamInMiddle = plan[middleOver] < seamers;
            if (isSpinAtEnd && isSeamInMiddle)
                TrySwapOvers(plan, over, middleOver);
        }
    }

    /// <summary>
    /// Chooses the keeper by his keeping and his batting. A keeper can't bowl: if he is one of the five best bowlers,
    /// the sixth-best has to play in place of a batsman, and that counts against him.
    /// </summary>
    static Player ChooseKeeper(IReadOnlyList<Player> squad, Func<Player, float> bowlingOf)
    {
        const float LostBowlingWeight = 2;
        float sixthBestBowling = squad.Select(bowlingOf).OrderDescending().ElementAtOrDefault(BowlersPerSide);
        return squad.MaxBy(ValueOf)!;

        float ValueOf(Player player)
        {
            float lostBowling = Math.Max(0, bowlingOf(player) - sixthBestBowling);
            return KeepingWeight * AdjustStars(player, player.WicketKeepingStars)
                + BattingOf(player)
                - LostBowlingWeight * lostBowling;
        }
    }

    /// <summary>Chooses the best bowlers and batsmen to play with a keeper, and puts them all in batting order.</summary>
    static List<Player> ChooseEleven(IReadOnlyList<Player> squad, Player keeper, Func<Player, float> bowlingOf)
    {
        var bowlers = squad
            .Where(player => player != keeper)
            .OrderByDescending(player => BowlerValueOf(bowlingOf(player), BattingOf(player)))
            .Take(BowlersPerSide)
            .ToList();
        var batsmen = squad
            .Where(player => player != keeper && !bowlers.Contains(player))
            .OrderByDescending(BattingOf)
            .Take(LineupRules.Eleven - 1 - bowlers.Count);
        return [.. batsmen.Append(keeper).Concat(bowlers).OrderByDescending(BattingOf)];
    }

    static float BattingOf(Player player) => AdjustStars(player, player.BattingStars);

    /// <summary>The choice at the toss if the pitch doesn't decide it.</summary>
    static int ChooseToss(int temper)
    {
        // a side that bowls first knows its target, and wins a few percent more matches
        if (temper == 0)
            return Lineups.BowlFirst;
        return temper / 3 % 2 == 0 ? Lineups.BatFirst : Lineups.BowlFirst;
    }

    /// <summary>
    /// Most computer managers let their batsmen decide how boldly they bat. Some have a plan for the first overs, which
    /// costs them at most one percent of their matches.
    /// </summary>
    static void SetBattingPlan(MatchOrder order, int temper)
    {
        // one in four has a plan, and half of these begin as boldly as possible
        bool hasPlan = temper % 4 == 3;
        bool isBoldest = temper % 8 == 3;
        if (hasPlan)
            order.SetAggressionValues([isBoldest ? Aggression.UltraAggressive : Aggression.Aggressive]);
    }

    /// <summary>
    /// In three matches of four, lets one or two batsmen bowl up to three overs in all, as real captains do. This costs
    /// a side less than one percent of its matches.
    /// </summary>
    /// <param name="bowlers">The five best bowlers.</param>
    /// <param name="batsmen">The others who can bowl.</param>
    static void ShareOvers(
        MatchOrder order,
        IEnumerable<Player> bowlers,
        IEnumerable<Player> batsmen,
        Func<Player, float> bowlingOf,
        int temper
    )
    {
        // how much less a batsman may be worth as a bowler than the one whose over he gets
        const double AcceptedLoss = 5;
        Player[] weakestBowlers = [.. bowlers.OrderBy(bowlingOf)];
        Player[] partTimers = [.. batsmen.OrderByDescending(bowlingOf)];
        // who bowls the first, the second and the third shared over
        Player[] helpers = [partTimers[0], partTimers[0], partTimers[1]];
        int wantedOvers = temper % (helpers.Length + 1);
        for (int i = 0; i < wantedOvers; i++)
        {
            double loss = WorthOf(weakestBowlers[i]) - WorthOf(helpers[i]);
            // a single over does little harm, so even a batsman who hardly ever bowls may get one
            if (i == 0 || loss <= AcceptedLoss)
                HandOverMiddleOver(order, weakestBowlers[i], helpers[i]);
        }

        double WorthOf(Player player) => TwentyOverMatchEngine.Worth(bowlingOf(player));
    }

    /// <summary>
    /// Gives another player one over of a bowler, as close to the middle of the innings as possible. Nobody bowls two
    /// overs in a row.
    /// </summary>
    static void HandOverMiddleOver(MatchOrder order, Player bowler, Player other)
    {
        const int MiddleOver = LineupRules.Overs / 2;
        order
            .PlannedOvers.Where(over => over.PlayerId == bowler.Id && !BowlsNextTo(over))
            .MinBy(over => Math.Abs(over.OverNumber - MiddleOver))
            ?.PlayerId = other.Id;

        bool BowlsNextTo(PlannedOver over) =>
            order.PlannedOvers.Exists(near =>
                near.PlayerId == other.Id && Math.Abs(near.OverNumber - over.OverNumber) == 1
            );
    }

    /// <summary>
    /// Chooses an eleven for the long term, regardless of current form and fitness. Both are set to 0 in
    /// <paramref name="squad"/>.
    /// </summary>
    public static MatchOrder ChooseForLongTerm(List<Player> squad, PitchDetails? pitch = null)
    {
        foreach (var player in squad)
        {
            player.FormBoost = 0;
            player.FitnessBoost = 0;
        }
        return Choose(squad, pitch);
    }

    /// <summary>
    /// The best choice at the toss for a side with these bowlers, as in <see cref="MatchOrder.Toss"/>. A green pitch
    /// helps seamers only in the first innings, and a crumbling one helps spinners only in the second.
    /// </summary>
    /// <returns>Null if the pitch makes little difference, so that the captain can choose.</returns>
    public static int? TossOn(PitchDetails? pitch, IReadOnlyCollection<Player> bowlers)
    {
        if (pitch == null)
            return null;
        // a side wants to bowl when the pitch helps its own bowlers, and not to bat when it helps the opponents', so
        // both count. The opponents' bowlers aren't known: half of them are expected to be spinners
        const float OpponentsOfEachKind = BowlersPerSide / 2f;
        int spinners = bowlers.Count(player => player.IsSpinner());
        int seamers = bowlers.Count - spinners;
        float seamHelp = (pitch.Seam - 100) * (OpponentsOfEachKind + seamers);
        float spinHelp = (pitch.Spin - 100) * (OpponentsOfEachKind + spinners);
        float difference = seamHelp - spinHelp;
        if (Math.Abs(difference) <= CloseCall)
            return null;
        return difference > 0 ? Lineups.BowlFirst : Lineups.BatFirst;
    }

    /// <summary>
    /// The default plan for how boldly a side bats if it bats first. It is close to what batsmen do when they decide for
    /// themselves, and wins as many matches: they attack in the powerplay, save their wickets, and hit out at the end.
    /// </summary>
    public static List<int> CreateDefaultBattingPlan(bool hasExtremes)
    {
        int highest = hasExtremes ? Aggression.UltraAggressive : Aggression.Aggressive;
        return [Aggression.Aggressive, Aggression.Neutral, Aggression.Neutral, Aggression.Aggressive, highest];
    }

    /// <summary>
    /// Whether a side never slogs when it bats first, for instance because its manager hasn't unlocked slogging yet.
    /// Such a side should chase: its batsmen then slog when they need to, which raises its win rate by seven
    /// percentage points on a neutral pitch.
    /// </summary>
    public static bool NeverSlogs(MatchOrder first) =>
        first
            .GetAggressionValues()
            .TrueForAll(level => level is >= Aggression.UltraDefensive and < Aggression.UltraAggressive);

    /// <summary>A player's value as one of the bowlers, in stars.</summary>
    public static float BowlerValueOf(float bowling, float batting) => bowling + BowlerBattingWeight * batting;

    public static float BowlerValueOf(Player player) => BowlerValueOf(player.BowlingStars, player.BattingStars);

    /// <summary>
    /// Whether a player would make a squad's eleven, given everybody's current form and fitness. Used to find players
    /// whom a club could borrow; the market uses the faster <see cref="Squads.WouldPlay"/>.
    /// </summary>
    public static bool WouldPlay(List<Player> squad, Player other) =>
        Choose([.. squad, other]).BattingOrder.Contains(other.Id);

    /// <summary>The players of a line-up, in batting order.</summary>
    public static List<Player> ChooseBatsmen(MatchOrder order, List<Player> squad) =>
        [.. order.BattingOrder.Select(id => squad.Find(player => player.Id == id)!)];

    /// <summary>The bowlers of a line-up. Fills in their <see cref="Player.Overs"/>.</summary>
    public static List<Player> ChooseBowlers(MatchOrder order, List<Player> squad) =>
        [
            .. order
                .PlannedOvers.GroupBy(over => over.PlayerId)
                .Select(overs =>
                {
                    var bowler = squad.Find(player => player.Id == overs.Key)!;
                    bowler.Overs = [.. overs.Select(over => over.OverNumber)];
                    return bowler;
                }),
        ];

    static float AdjustStars(Player player, float stars) =>
        stars * (1 + (player.FormBoost + player.FitnessBoost) / 100);
}
