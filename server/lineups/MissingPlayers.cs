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

    /// <summary>Says who is missing from the saved line-up for a match. Empty if nobody is.</summary>
    public string AdviceFor(Club club, ClubMatch match) => FormatAdvice(FindFor(club, match));

    public static string FormatAdvice(List<(Player Missed, Player Playing)> missed) =>
        missed switch
        {
            [] => "",
            [var one] => $"{one.Missed.Name} is better than {one.Playing.Name}",
            [var one, var other] => $"{one.Missed.Name} and {other.Missed.Name} would improve the side",
            [var best, .. var others] => $"{best.Missed.Name} and {others.Count} others would improve the side",
        };

    /// <summary>
    /// The players who are missing from the saved line-up for a match, best first, each with the player he would
    /// replace. Empty if the line-up was set for this match alone.
    /// </summary>
    public List<(Player Missed, Player Playing)> FindFor(Club club, ClubMatch match)
    {
        if (world.Lineups.FindFor(club, match) is not { MatchId: 0 })
            return [];
        var squad = world.EligiblePlayersOf(club, match).ConvertAll(world.CardOf);
        var pitch = world.Stadiums.PitchOf(club, match);
        var order = world.Lineups.Of(club, match, squad, pitch);
        var missed = new List<(Player, Player)>();
        // the best eleven depends on current fitness, so a better player who is too tired to help today isn't suggested
        foreach (
            int id in AutoLineup
                .Choose(squad, pitch)
                .BattingOrder.Except(order.BattingOrder)
                .OrderByDescending(id => Find(id).SkillIndex)
                .ToList()
        )
        {
            if (TryInclude(world.Cricketers[id], order, club, squad, MinImprovement) is not { } better)
                continue;
            missed.Add((Find(id), Find(order.BattingOrder.Except(better.BattingOrder).Single())));
            order = better;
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
        string six = world.FiveOverSides.ReplaceableBy(player, club) is { } worse
            ? $"In five-over matches he would replace {worse.Name}."
            : "";
        return $"{eleven} {six}".Trim();
    }

    string DescribeElevenChange(Club club, Cricketer player)
    {
        if (
            world.Lineups.Find(club, Lineups.Usual) is not { } kept
            || TryInclude(player, kept.First, club, world.SquadOf(club), MinImprovement) is not { } order
        )
            return "";
        var replaced = kept
            .First.BattingOrder.Except(order.BattingOrder)
            .Select(world.Cricketers.Find)
            .FirstOrDefault(other => other?.ClubId == club.Id);
        int place = order.BattingPositions.Find(place => place.PlayerId == player.Id)!.Position;
        int overs = order.PlannedOvers.Count(over => over.PlayerId == player.Id);
        string fields =
            order.WicketKeeperId == player.Id ? " and keep wicket"
            : overs > 0 ? $" and bowl {Quantity.Of(overs, "over")}"
            : "";
        string does = $"He would bat at {place}{fields}";
        return replaced == null ? $"{does}." : $"{does}, and {replaced.Name} would make way for him.";
    }

    public void Include(Club club, Cricketer player)
    {
        world.FiveOverSides.Include(player, club);
        foreach (var kept in world.SavedLineupsOf[club.Id])
            Include(player, kept, club, MinImprovement);
    }

    /// <summary>
    /// Adds a player who was lent to the club for some matches to the line-ups that were set for single matches.
    /// Line-ups for all matches include such guests automatically.
    /// </summary>
    public void IncludeGuest(Club club, Cricketer guest)
    {
        foreach (var kept in world.SavedLineupsOf[club.Id].Where(kept => kept.MatchId != 0))
            Include(guest, kept, club, least: 0);
    }

    /// <summary>
    /// Puts a player back into the line-up for the alliance cup, after a loan to another club for a match day.
    /// </summary>
    public void IncludeReturned(Club club, Cricketer player)
    {
        if (world.Lineups.Find(club, Lineups.ForAllianceCup) is { } kept)
            Include(player, kept, club, least: 0);
    }

    /// <summary>
    /// Adds a guest who was lent for a match to its line-up. Returns null if the guest wouldn't improve the side.
    /// </summary>
    /// <param name="squad">The players who are available for the match, with their current form and fitness.</param>
    public MatchOrder? WithGuest(Cricketer guest, MatchOrder order, Club club, List<Player> squad) =>
        TryInclude(guest, order, club, squad.ConvertAll(player => world.CardOf(world.Cricketers[player.Id])), least: 0);

    void Include(Cricketer player, SavedLineup kept, Club club, float least)
    {
        var squad = SquadFor(kept, club);
        if (TryInclude(player, kept.First, club, squad, least) is not { } first)
            return;
        var second = TryInclude(player, kept.Copy(batsSecond: true), club, squad, least);
        world.SavedLineups.Edit(kept).First = first;
        kept.Second = second ?? first.Copy();
    }

    /// <summary>The players who can be in a saved line-up, including those who were lent for its matches.</summary>
    List<Player> SquadFor(SavedLineup kept, Club club)
    {
        if (world.Matches.Find(kept.MatchId) is { } match)
            return world.EligiblePlayersOf(club, match).ConvertAll(world.CardOf);
        var squad = world.SquadOf(club);
        if (kept.Type == Lineups.ForAllianceCup)
            squad.AddRange(world.AllianceMatchDays.GuestsOf(club).Select(world.CardOf));
        return squad;
    }

    /// <summary>
    /// Puts a player into an order, in place of the one who helps the side least. Everything else stays as the manager
    /// has set it. Returns null if the player wouldn't improve the side enough.
    /// </summary>
    /// <param name="squad">The players who are available.</param>
    /// <param name="least">The minimum improvement, in stars.</param>
    MatchOrder? TryInclude(Cricketer newcomer, MatchOrder kept, Club club, List<Player> squad, float least)
    {
        if (kept.BattingOrder.Contains(newcomer.Id))
            return null;
        // starts with the players who would play now: the saved ones, and substitutes for those who have left the club
        var order = kept.Copy();
        Substitutes.StepIn(order, squad.FindAll(player => player.Id != newcomer.Id));
        List<int> eleven = [.. order.BattingOrder];
        var twelve = squad.FindAll(player => player.Id == newcomer.Id || eleven.Contains(player.Id));
        if (twelve.Count < LineupRules.Eleven)
            return null;
        var pitch = world.Stadiums.PitchOf(club, null);
        if (!AutoLineup.ChooseForLongTerm(twelve, pitch).BattingOrder.Contains(newcomer.Id))
            return null;
        // compares whole sides, as an all-rounder is worth more to a side than his rank among the bowlers suggests
        int replacedId = eleven.MaxBy(StrengthWithout);
        if (StrengthWithout(replacedId) < StrengthWithout(newcomer.Id) + least)
            return null;
        var best = AutoLineup.ChooseForLongTerm(twelve.FindAll(player => player.Id != replacedId), pitch);

        eleven.Remove(replacedId);
        eleven.Insert(best.BattingOrder.ToList().IndexOf(newcomer.Id), newcomer.Id);
        order.BattingPositions = [.. eleven.Select((id, i) => BattingPosition.Create(i + 1, id))];
        if (order.CaptainId == replacedId)
            order.CaptainId = best.CaptainId;
        if (
            order.WicketKeeperId == replacedId
            || best.WicketKeeperId == newcomer.Id && Squads.RoleOf(newcomer) == Role.Keeper
        )
            order.WicketKeeperId = best.WicketKeeperId;
        HandOver(order, replacedId, newcomer.Id, best, twelve);
        if (LineupRules.FindProblem(order, squad.ConvertAll(player => player.Id)) != null)
        {
            order.PlannedOvers = best.PlannedOvers;
            order.WicketKeeperId = best.WicketKeeperId;
        }
        return order;

        float StrengthWithout(int id)
        {
            var side = twelve.FindAll(player => player.Id != id);
            return Strength.Of(side, inMatch: true).Total
                + AutoLineup.KeepingWeight * side.Max(player => player.WicketKeepingStars);
        }
    }

    /// <summary>
    /// Gives the newcomer all overs of the replaced player, or else of the weakest bowler. If the newcomer shouldn't
    /// bowl, somebody else takes over the replaced player's overs.
    /// </summary>
    static void HandOver(MatchOrder order, int replacedId, int newcomerId, MatchOrder best, List<Player> squad)
    {
        List<int> currentBowlers = [.. order.PlannedOvers.Select(over => over.PlayerId).Distinct()];
        List<int> bestBowlers = [.. best.PlannedOvers.Select(over => over.PlayerId).Distinct()];
        bool bowls = bestBowlers.Contains(newcomerId) && newcomerId != order.WicketKeeperId;
        int newBowler = bowls
            ? newcomerId
            : bestBowlers.Except(currentBowlers).FirstOrDefault(id => id != order.WicketKeeperId);
        int oldBowler =
            currentBowlers.Contains(replacedId) ? replacedId
            : bowls
                ? currentBowlers
                    .Except(bestBowlers)
                    .OrderBy(id => squad.Find(player => player.Id == id)?.BowlingStars)
                    .FirstOrDefault()
            : 0;
        if (newBowler == 0 || oldBowler == 0)
            return;
        foreach (var over in order.PlannedOvers.Where(over => over.PlayerId == oldBowler))
            over.PlayerId = newBowler;
        if (Spins(oldBowler) == Spins(newBowler))
            return;
        // seamers should have the new ball: if needed, a seamer and a spinner swap their overs
        int sign = Spins(newBowler) == true ? 1 : -1;
        int other = currentBowlers
            .Where(id => id != oldBowler && Spins(id) != Spins(newBowler))
            .Prepend(newBowler)
            .MinBy(id => sign * WithNewBall(id));
        foreach (var over in order.PlannedOvers)
            if (over.PlayerId == newBowler || over.PlayerId == other)
                over.PlayerId = over.PlayerId == newBowler ? other : newBowler;

        bool? Spins(int id) => squad.Find(player => player.Id == id)?.IsSpinner();
        int WithNewBall(int id) =>
            order.PlannedOvers.Count(over => over.PlayerId == id && over.OverNumber <= MatchInnings.NewBallOvers);
    }
}

sealed partial class World
{
    public MissingPlayers MissingPlayers => field ??= Component<MissingPlayers>();
}
