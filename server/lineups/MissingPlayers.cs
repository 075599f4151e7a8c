namespace Vantrel.Server;

/// <summary>
/// Finds players who should be in a club's saved line-ups but aren't, because they have joined the club or improved
/// since, and puts them in. Otherwise they would stay on the bench until their manager sets the line-ups again.
/// </summary>
sealed class MissingPlayers(World world)
{
    /// <summary>
    /// The smallest improvement of a side, in stars, that is worth asking the manager about. Players whom the assistant
    /// recommends on the market improve a side by more.
    /// </summary>
    const float MinImprovement = .3f;

    /// <summary>Stands for a bowler who doesn't exist.</summary>
    const int Nobody = 0;

    /// <summary>
    /// Says who is missing from the saved line-up for a match, apart from players whom the manager has passed over.
    /// Empty if there is nobody else.
    /// </summary>
    public string AdviceFor(Club club, ClubMatch match)
    {
        var passedOver = world.Lineups.FindFor(club, match)?.PassedOver ?? [];
        return FormatAdvice(FindFor(club, match).FindAll(pair => !passedOver.Contains(pair.Missed.Id)));
    }

    /// <summary>
    /// Remembers the players whom the line-up page has just suggested for a match. The manager has now seen the advice, so
    /// other pages no longer repeat it.
    /// </summary>
    public void PassOver(List<int> suggestedIds, Club club, ClubMatch match)
    {
        // don't edit the line-up unless something has changed: every edit makes the manager's other games reload
        if (world.Lineups.FindFor(club, match) is { } lineup && suggestedIds.Except(lineup.PassedOver).Any())
            world.SavedLineups.Edit(lineup).PassedOver = [.. lineup.PassedOver.Union(suggestedIds)];
    }

    public static string FormatAdvice(List<(Player Missed, Player Playing)> missed) =>
        missed switch
        {
            [] => "",
            [var pair] => $"{pair.Missed.Name} could replace {pair.Playing.Name}",
            [var best, var other] => $"{best.Missed.Name} and {other.Missed.Name} would improve the side",
            [var best, .. var others] => $"{best.Missed.Name} and {others.Count} others would improve the side",
        };

    /// <summary>
    /// The players who are missing from the saved line-up for a match, best first, each with the player he would
    /// replace. Empty if the line-up was set for this match alone.
    /// </summary>
    public List<(Player Missed, Player Playing)> FindFor(Club club, ClubMatch match)
    {
        if (world.Lineups.FindFor(club, match) is not { IsReusable: true })
            return [];
        var squad = world.EligiblePlayersOf(club, match).ConvertAll(world.CardOf);
        var pitch = world.Stadiums.PitchOf(club, match);
        var orders = world.Lineups.OrdersFor(club, match, squad, pitch);
        // the best eleven depends on current fitness, so a better player who is too tired to help today isn't suggested
        var missingIds = AutoLineup
            .Choose(squad, pitch)
            .BattingOrder.Except(orders.Eleven)
            .OrderByDescending(id => Find(id).SkillIndex)
            .ToList();
        var missed = new List<(Player, Player)>();
        foreach (int id in missingIds)
        {
            var betterOrders = TryInclude(world.Cricketers[id], orders, club, squad, MinImprovement);
            if (betterOrders == null)
                continue;
            int replacedId = orders.Eleven.Except(betterOrders.Eleven).Single();
            missed.Add((Find(id), Find(replacedId)));
            orders = betterOrders;
        }
        return missed;

        Player Find(int id) => squad.Find(player => player.Id == id)!;
    }

    /// <summary>
    /// Describes how the saved line-ups would change if they included a player. Empty if nothing would change, because
    /// the player is already in the line-ups or isn't better than anybody there.
    /// </summary>
    public string DescribeInclusion(Club club, Cricketer player)
    {
        string eleven = DescribeElevenChange(club, player);
        var replacedInSix = world.FiveOverSides.ReplaceableBy(player, club);
        string six = replacedInSix == null ? "" : $"In five-over matches he would replace {replacedInSix.Name}.";
        return $"{eleven} {six}".Trim();
    }

    /// <summary>
    /// Says what a player would do in the usual line-up, and who would make way for him. Empty if he wouldn't improve
    /// it.
    /// </summary>
    string DescribeElevenChange(Club club, Cricketer player)
    {
        var lineup = world.Lineups.Find(club, Lineups.Usual);
        if (lineup == null)
            return "";
        var orders = TryInclude(player, lineup.CopyOrders(), club, world.SquadOf(club), MinImprovement);
        if (orders == null)
            return "";
        var replaced = lineup
            .First.BattingOrder.Except(orders.Eleven)
            .Select(world.Cricketers.Find)
            .FirstOrDefault(other => other?.ClubId == club.Id);
        string tasks = DescribeTasks(player, orders.BatFirst);
        return replaced == null ? $"{tasks}." : $"{tasks}, and {replaced.Name} would make way for him.";
    }

    static string DescribeTasks(Cricketer player, MatchOrder order)
    {
        int position = order.BattingPositions.Find(position => position.PlayerId == player.Id)!.Position;
        int overCount = order.PlannedOvers.Count(over => over.PlayerId == player.Id);
        string batting = $"He would bat at {position}";
        if (order.WicketKeeperId == player.Id)
            return $"{batting} and keep wicket";
        return overCount > 0 ? $"{batting} and bowl {Quantity.Of(overCount, "over")}" : batting;
    }

    public void Include(Club club, Cricketer player)
    {
        world.FiveOverSides.Include(player, club);
        foreach (var lineup in world.SavedLineupsOf[club.Id])
            Include(player, lineup, club, MinImprovement);
    }

    /// <summary>
    /// Adds a player who was lent to the club for some matches to the line-ups that were set for single matches.
    /// Line-ups for all matches include such guests automatically, even if the manager left them out after an earlier
    /// loan.
    /// </summary>
    public void IncludeGuest(Club club, Cricketer guest)
    {
        foreach (var lineup in world.SavedLineupsOf[club.Id])
            if (!lineup.IsReusable)
                Include(guest, lineup, club, minImprovement: 0);
            else if (lineup.PassedOver.Contains(guest.Id))
                world.SavedLineups.Edit(lineup).PassedOver.Remove(guest.Id);
    }

    /// <summary>
    /// Puts a player back into the line-up for the alliance cup, after a loan to another club for a match day.
    /// </summary>
    public void IncludeReturned(Club club, Cricketer player)
    {
        if (world.Lineups.Find(club, Lineups.ForAllianceCup) is { } lineup)
            Include(player, lineup, club, minImprovement: 0);
    }

    /// <summary>
    /// Adds a guest who was lent for a match to its line-up. Returns null if the guest wouldn't improve the side.
    /// </summary>
    /// <param name="squad">The players who are available for the match. Their form and fitness may be set to 0.</param>
    public LineupOrders? WithGuest(Cricketer guest, LineupOrders orders, Club club, List<Player> squad) =>
        TryInclude(guest, orders, club, squad, minImprovement: 0);

    void Include(Cricketer player, SavedLineup lineup, Club club, float minImprovement)
    {
        var squad = SquadFor(lineup, club);
        if (TryInclude(player, lineup.CopyOrders(), club, squad, minImprovement) is { } orders)
            world.SavedLineups.Edit(lineup).SetOrders(orders.BatFirst, orders.BowlFirst);
    }

    /// <summary>The players who can be in a saved line-up, including those who were lent for its matches.</summary>
    List<Player> SquadFor(SavedLineup lineup, Club club)
    {
        if (world.Matches.Find(lineup.MatchId) is { } match)
            return world.EligiblePlayersOf(club, match).ConvertAll(world.CardOf);
        var squad = world.SquadOf(club);
        if (lineup.Type == Lineups.ForAllianceCup)
            squad.AddRange(world.AllianceMatchDays.GuestsOf(club).Select(world.CardOf));
        return squad;
    }

    /// <summary>
    /// Puts a player into the orders, in place of the one who helps the side least. Everything else stays as the manager
    /// has set it. Returns null if the player is already there, or wouldn't improve the side enough.
    /// </summary>
    /// <param name="squad">The players who are available. Their form and fitness may be set to 0.</param>
    /// <param name="minImprovement">The minimum improvement, in stars.</param>
    LineupOrders? TryInclude(
        Cricketer newcomer,
        LineupOrders savedOrders,
        Club club,
        List<Player> squad,
        float minImprovement
    )
    {
        if (savedOrders.Eleven.Contains(newcomer.Id))
            return null;
        // starts with the players who would play now: the saved ones, and substitutes for those who have left the club
        var orders = savedOrders.Copy();
        Substitutes.StepIn(orders, squad.FindAll(player => player.Id != newcomer.Id));
        var eleven = orders.Eleven.ToList();
        var twelve = squad.FindAll(player => player.Id == newcomer.Id || eleven.Contains(player.Id));
        if (twelve.Count < LineupRules.Eleven)
            return null;
        var pitch = world.Stadiums.PitchOf(club, null);
        if (!AutoLineup.ChooseForLongTerm(twelve, pitch).BattingOrder.Contains(newcomer.Id))
            return null;
        int replacedId = eleven.MaxBy(id => StrengthWithout(id, twelve));
        float strengthNow = StrengthWithout(newcomer.Id, twelve);
        if (StrengthWithout(replacedId, twelve) < strengthNow + minImprovement)
            return null;

        var bestOrder = AutoLineup.ChooseForLongTerm(twelve.FindAll(player => player.Id != replacedId), pitch);
        foreach (var order in orders.Both)
            Replace(order, replacedId, newcomer, bestOrder, twelve);
        var squadIds = squad.ConvertAll(player => player.Id);
        bool areValid = orders.Both.All(order => LineupRules.FindProblem(order, squadIds) == null);
        if (!areValid)
            foreach (var order in orders.Both)
            {
                order.PlannedOvers = bestOrder.Copy().PlannedOvers;
                order.WicketKeeperId = bestOrder.WicketKeeperId;
            }
        return orders;
    }

    /// <summary>
    /// The strength in stars of the side that remains if one of twelve players is left out. Players are compared in this
    /// way because an all-rounder is worth more to a side than his rank among the bowlers suggests.
    /// </summary>
    static float StrengthWithout(int playerId, List<Player> twelve)
    {
        var side = twelve.FindAll(player => player.Id != playerId);
        return Strength.Of(side, inMatch: true).Total
            + AutoLineup.KeepingWeight * side.Max(player => player.WicketKeepingStars);
    }

    /// <summary>Replaces a player in an order with a newcomer.</summary>
    /// <param name="bestOrder">The order that <see cref="AutoLineup"/> suggests for the new eleven. It decides where
    /// the newcomer bats, and whether he bowls or keeps wicket.</param>
    static void Replace(MatchOrder order, int replacedId, Cricketer newcomer, MatchOrder bestOrder, List<Player> squad)
    {
        var battingOrder = order.BattingOrder.ToList();
        battingOrder.Remove(replacedId);
        battingOrder.Insert(bestOrder.BattingOrder.ToList().IndexOf(newcomer.Id), newcomer.Id);
        order.BattingPositions = [.. battingOrder.Select((id, i) => BattingPosition.Create(i + 1, id))];
        if (order.CaptainId == replacedId)
            order.CaptainId = bestOrder.CaptainId;
        // the manager's own keeper only makes way for a specialist
        bool isBestKeeper = bestOrder.WicketKeeperId == newcomer.Id && Squads.RoleOf(newcomer) == Role.Keeper;
        if (order.WicketKeeperId == replacedId || isBestKeeper)
            order.WicketKeeperId = bestOrder.WicketKeeperId;
        HandOverOvers(order, replacedId, newcomer.Id, bestOrder, squad);
    }

    /// <summary>
    /// Gives the newcomer all overs of the replaced player, or else of the weakest bowler. If the newcomer shouldn't
    /// bowl, somebody else takes over the replaced player's overs.
    /// </summary>
    static void HandOverOvers(
        MatchOrder order,
        int replacedId,
        int newcomerId,
        MatchOrder bestOrder,
        List<Player> squad
    )
    {
        var currentBowlers = BowlersIn(order);
        var bestBowlers = BowlersIn(bestOrder);
        bool isNewcomerBowling = bestBowlers.Contains(newcomerId) && newcomerId != order.WicketKeeperId;
        int newBowler = isNewcomerBowling
            ? newcomerId
            : bestBowlers.Except(currentBowlers).FirstOrDefault(id => id != order.WicketKeeperId, Nobody);
        int oldBowler = Nobody;
        if (currentBowlers.Contains(replacedId))
            oldBowler = replacedId;
        else if (isNewcomerBowling)
            oldBowler = currentBowlers
                .Except(bestBowlers)
                .OrderBy(id => squad.Find(player => player.Id == id)?.BowlingStars)
                .FirstOrDefault(Nobody);
        if (newBowler != Nobody && oldBowler != Nobody)
            ReplaceBowler(order, oldBowler, newBowler, squad);
    }

    static List<int> BowlersIn(MatchOrder order) => [.. order.PlannedOvers.Select(over => over.PlayerId).Distinct()];

    /// <summary>
    /// Gives a bowler's overs to another. If one is a spinner and the other isn't, the new bowler may swap overs with
    /// somebody else, so that seamers get the new ball.
    /// </summary>
    static void ReplaceBowler(MatchOrder order, int oldBowler, int newBowler, List<Player> squad)
    {
        foreach (var over in order.PlannedOvers.Where(over => over.PlayerId == oldBowler))
            over.PlayerId = newBowler;
        bool? isSpinner = IsSpinner(newBowler);
        if (IsSpinner(oldBowler) == isSpinner)
            return;
        var bowlersOfOtherKind = BowlersIn(order).FindAll(id => IsSpinner(id) != isSpinner);
        GiveNewBallToSeamers(order, newBowler, isSpinner == true, bowlersOfOtherKind);

        // null if the player has left the club
        bool? IsSpinner(int id) => squad.Find(player => player.Id == id)?.IsSpinner();
    }

    /// <summary>
    /// Lets a bowler swap all overs with a bowler of the other kind if a seamer then bowls more overs with the new
    /// ball.
    /// </summary>
    static void GiveNewBallToSeamers(
        MatchOrder order,
        int bowlerId,
        bool isSpinner,
        IEnumerable<int> bowlersOfOtherKind
    )
    {
        // the bowler comes first, so that he keeps his overs if nobody suits them better
        var candidates = bowlersOfOtherKind.Prepend(bowlerId);
        int otherId = isSpinner ? candidates.MinBy(NewBallOversOf) : candidates.MaxBy(NewBallOversOf);
        foreach (var over in order.PlannedOvers)
            if (over.PlayerId == bowlerId)
                over.PlayerId = otherId;
            else if (over.PlayerId == otherId)
                over.PlayerId = bowlerId;

        int NewBallOversOf(int id) =>
            order.PlannedOvers.Count(over => over.PlayerId == id && over.OverNumber <= MatchInnings.NewBallOvers);
    }
}

sealed partial class World
{
    public MissingPlayers MissingPlayers => field ??= Component<MissingPlayers>();
}
