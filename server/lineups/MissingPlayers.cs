namespace Vantrel.Server;

/// <summary>
/// Finds players who should be in a club's saved line-ups but aren't, because they have joined the club or improved since, and puts them in.
/// Otherwise they would stay on the bench until their manager sets the line-ups again.
/// </summary>
sealed class MissingPlayers(World world)
{
    /// <summary>
    /// The least improvement of a side, in stars, that is worth a question to the manager. Players whom the assistant recommends on the market
    /// improve it by more.
    /// </summary>
    const float MinImprovement = .3f;

    /// <summary>Says who is missing in the saved line-up that would play a match. Empty if nobody is.</summary>
    public string AdviceFor(Club club, LeagueMatch match) => FormatAdvice(FindFor(club, match));

    public static string FormatAdvice(List<(Player Missed, Player Playing)> missed) => missed switch
    {
        [] => "",
        [var one] => $"{one.Missed.Name} is better than {one.Playing.Name}",
        [var one, var other] => $"{one.Missed.Name} and {other.Missed.Name} are better than some who play",
        [var best, .. var others] => $"{best.Missed.Name} and {others.Count} others are better than some who play",
    };

    /// <summary>
    /// The players who are missing in the saved line-up that would play a match, the best first, each with the player to be replaced. Empty if the
    /// line-up was set for this match alone.
    /// </summary>
    public List<(Player Missed, Player Playing)> FindFor(Club club, LeagueMatch match)
    {
        if (world.Lineups.FindFor(club, match) is not { MatchId: 0 }) return [];
        var squad = world.EligiblePlayersOf(club, match).ConvertAll(world.CardOf);
        var pitch = world.Stadiums.PitchOf(club, match);
        var order = world.Lineups.Of(club, match, squad, pitch);
        var missed = new List<(Player, Player)>();
        // a better player who is too tired to help today isn't missing
        foreach (int id in AutoLineup.Choose(squad, pitch).BattingOrder.Except(order.BattingOrder).OrderByDescending(id => Find(id).SkillIndex).ToList())
        {
            if (TryInclude(world.Cricketers[id], order, club, squad, MinImprovement) is not { } better) continue;
            missed.Add((Find(id), Find(order.BattingOrder.Except(better.BattingOrder).Single())));
            order = better;
        }
        return missed;

        Player Find(int id) => squad.Find(player => player.Id == id)!;
    }

    /// <summary>
    /// Describes to the manager what including a player would change. Empty if it would change nothing: the player is in the line-ups already, or
    /// nobody there is worse.
    /// </summary>
    public string DescribeInclusion(Club club, Cricketer player)
    {
        string eleven = DescribeElevenChange(club, player);
        string six = world.FiveOverSides.ReplaceableBy(player, club) is { } worse ? $"In five-over matches he would play in place of {worse.Name}." : "";
        return $"{eleven} {six}".Trim();
    }

    string DescribeElevenChange(Club club, Cricketer player)
    {
        if (world.Lineups.Find(club, Lineups.Usual) is not { } kept
            || TryInclude(player, kept.First, club, world.SquadOf(club), MinImprovement) is not { } order) return "";
        var leaves = kept.First.BattingOrder.Except(order.BattingOrder).Select(world.Cricketers.Find).FirstOrDefault(other => other?.ClubId == club.Id);
        int place = order.BattingPositions.Find(place => place.PlayerId == player.Id)!.Position;
        int overs = order.BowlingPositions.Count(over => over.PlayerId == player.Id);
        string fields = order.WicketKeeperId == player.Id ? " and keep wicket" : overs > 0 ? $" and bowl {Quantity.Of(overs, "over")}" : "";
        string does = $"He would bat at {place}{fields}";
        return leaves == null ? $"{does}." : $"{does}, and {leaves.Name} would make room for him.";
    }

    public void Include(Club club, Cricketer player)
    {
        world.FiveOverSides.Include(player, club);
        foreach (var kept in world.KeptOrdersOf[club.Id]) Include(player, kept, club, MinImprovement);
    }

    /// <summary>
    /// Includes a player who was lent to the club for some matches in the line-ups that were set for a single match. Line-ups for all matches include
    /// such guests automatically.
    /// </summary>
    public void IncludeGuest(Club club, Cricketer guest)
    {
        foreach (var kept in world.KeptOrdersOf[club.Id].Where(kept => kept.MatchId != 0)) Include(guest, kept, club, least: 0);
    }

    /// <summary>Includes a player again who was lent to another club for a match day of the alliance cup.</summary>
    public void IncludeReturned(Club club, Cricketer player)
    {
        if (world.Lineups.Find(club, Lineups.ForAllianceCup) is { } kept) Include(player, kept, club, least: 0);
    }

    /// <summary>Puts a guest who was lent for a match into its order. Returns null if the guest wouldn't improve the side.</summary>
    /// <param name="squad">The players who are available for the match, with their current form and fitness.</param>
    public MatchOrder? WithGuest(Cricketer guest, MatchOrder order, Club club, List<Player> squad) =>
        TryInclude(guest, order, club, squad.ConvertAll(player => world.CardOf(world.Cricketers[player.Id])), least: 0);

    void Include(Cricketer player, KeptOrder kept, Club club, float least)
    {
        var squad = SquadFor(kept, club);
        if (TryInclude(player, kept.First, club, squad, least) is not { } first) return;
        var second = TryInclude(player, kept.Copy(batsSecond: true), club, squad, least);
        (world.KeptOrders.Edit(kept).First, kept.Second) = (first, second ?? first.Copy());
    }

    /// <summary>The players who can be in a saved line-up, including those who were lent for its matches.</summary>
    List<Player> SquadFor(KeptOrder kept, Club club)
    {
        if (world.Matches.Find(kept.MatchId) is { } match) return world.EligiblePlayersOf(club, match).ConvertAll(world.CardOf);
        var squad = world.SquadOf(club);
        if (kept.Type == Lineups.ForAllianceCup) squad.AddRange(world.MatchDays.GuestsOf(club).Select(world.CardOf));
        return squad;
    }

    /// <summary>
    /// Puts a player into an order, in place of the one who helps the side least. All else stays as the manager has set it. Returns null if the
    /// player wouldn't improve the side enough.
    /// </summary>
    /// <param name="squad">The players who are available.</param>
    /// <param name="least">The least improvement, in stars.</param>
    MatchOrder? TryInclude(Cricketer newcomer, MatchOrder kept, Club club, List<Player> squad, float least)
    {
        if (kept.BattingOrder.Contains(newcomer.Id)) return null;
        // the players who take part now: those who have left the club are replaced already
        var order = kept.Copy();
        Substitutes.StepIn(order, squad.FindAll(player => player.Id != newcomer.Id));
        List<int> eleven = [.. order.BattingOrder];
        var twelve = squad.FindAll(player => player.Id == newcomer.Id || eleven.Contains(player.Id));
        if (twelve.Count < LineupRules.Eleven) return null;
        var pitch = world.Stadiums.PitchOf(club, null);
        if (!AutoLineup.ChooseForLong(twelve, pitch).BattingOrder.Contains(newcomer.Id)) return null;
        // whole sides are compared, as an all-rounder is worth more to them than his rank among the bowlers says
        int leaves = eleven.MaxBy(StrengthWithout);
        if (StrengthWithout(leaves) < StrengthWithout(newcomer.Id) + least) return null;
        var best = AutoLineup.ChooseForLong(twelve.FindAll(player => player.Id != leaves), pitch);

        eleven.Remove(leaves);
        eleven.Insert(best.BattingOrder.ToList().IndexOf(newcomer.Id), newcomer.Id);
        order.BattingPositions = [.. eleven.Select((id, i) => BattingPosition.Create(i + 1, id))];
        if (order.CaptainId == leaves) order.CaptainId = best.CaptainId;
        if (order.WicketKeeperId == leaves || best.WicketKeeperId == newcomer.Id && Squads.RoleOf(newcomer) == Role.Keeper)
            order.WicketKeeperId = best.WicketKeeperId;
        HandOver(order, leaves, newcomer.Id, best, twelve);
        if (LineupRules.FindProblem(order, squad.ConvertAll(player => player.Id)) != null)
            (order.BowlingPositions, order.WicketKeeperId) = (best.BowlingPositions, best.WicketKeeperId);
        return order;

        float StrengthWithout(int id)
        {
            var side = twelve.FindAll(player => player.Id != id);
            return Strength.Of(side, inMatch: true).Total + AutoLineup.WorthOfKeeping * side.Max(player => player.WicketKeepingStars);
        }
    }

    /// <summary>
    /// Gives the newcomer all overs of the player who leaves, or else of the weakest bowler. If the newcomer shouldn't bowl, somebody else takes over
    /// the overs of the player who leaves.
    /// </summary>
    static void HandOver(MatchOrder order, int leaves, int newcomer, MatchOrder best, List<Player> squad)
    {
        List<int> bowl = [.. order.BowlingPositions.Select(over => over.PlayerId).Distinct()],
            should = [.. best.BowlingPositions.Select(over => over.PlayerId).Distinct()];
        bool bowls = should.Contains(newcomer) && newcomer != order.WicketKeeperId;
        int heir = bowls ? newcomer : should.Except(bowl).FirstOrDefault(id => id != order.WicketKeeperId);
        int from = bowl.Contains(leaves) ? leaves
            : bowls ? bowl.Except(should).OrderBy(id => squad.Find(player => player.Id == id)?.BowlingStars).FirstOrDefault() : 0;
        if (heir == 0 || from == 0) return;
        foreach (var over in order.BowlingPositions.Where(over => over.PlayerId == from)) over.PlayerId = heir;
        if (Spins(from) == Spins(heir)) return;
        // the new ball is for seamers: the new bowler swaps overs with one of the other kind, if that suits both
        int sign = Spins(heir) == true ? 1 : -1;
        int other = bowl.Where(id => id != from && Spins(id) != Spins(heir)).Prepend(heir).MinBy(id => sign * WithNewBall(id));
        foreach (var over in order.BowlingPositions)
            if (over.PlayerId == heir || over.PlayerId == other) over.PlayerId = over.PlayerId == heir ? other : heir;

        bool? Spins(int id) => squad.Find(player => player.Id == id)?.IsSpinner();
        int WithNewBall(int id) => order.BowlingPositions.Count(over => over.PlayerId == id && over.OverNumber <= MatchInning.NewBallOvers);
    }
}

sealed partial class World
{
    public MissingPlayers MissingPlayers => field ??= Component<MissingPlayers>();
}
