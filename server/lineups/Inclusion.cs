namespace Vantrel.Server;

/// <summary>
/// Whom the line-ups that a club keeps don't know: he has come since, or got better. Says who he is, and brings him in, or else he would sit on the bench
/// until his manager sets them anew.
/// </summary>
sealed class Inclusion(World world)
{
    /// <summary>Whoever helps a side by fewer stars isn't worth a question; whom the assistant recommends on the market helps by more.</summary>
    const float Notable = .3f;

    /// <summary>What is wrong with the side that a manager keeps, when it would play this match.</summary>
    public string AdviceFor(Club club, LeagueMatch match) => Advise(MissedFor(club, match));

    public static string Advise(List<(Player Missed, Player Playing)> missed) => missed switch
    {
        [] => "",
        [var one] => $"{one.Missed.Name} is better than {one.Playing.Name}",
        [var one, var other] => $"{one.Missed.Name} and {other.Missed.Name} are better than some who play",
        [var best, .. var others] => $"{best.Missed.Name} and {others.Count} others are better than some who play",
    };

    /// <summary>Who wouldn't play there, but should, the best first, and in whose place. Nobody where a line-up was set for this match alone.</summary>
    public List<(Player Missed, Player Playing)> MissedFor(Club club, LeagueMatch match)
    {
        if (world.Orders.KeptFor(club, match) is not { MatchId: 0 }) return [];
        var squad = world.ReadyOf(club, match).ConvertAll(world.CardOf);
        var pitch = world.Stadiums.PitchOf(club, match);
        var order = world.Orders.Of(club, match, squad, pitch);
        var missed = new List<(Player, Player)>();
        // who is better, but too tired to help today, may well rest
        foreach (int id in Lineups.Choose(squad, pitch).BattingOrder.Except(order.BattingOrder).OrderByDescending(id => Find(id).SkillIndex).ToList())
        {
            if (With(world.Cricketers[id], order, club, squad, Notable) is not { } better) continue;
            missed.Add((Find(id), Find(order.BattingOrder.Except(better.BattingOrder).Single())));
            order = better;
        }
        return missed;

        Player Find(int id) => squad.Find(player => player.Id == id)!;
    }

    /// <summary>What would change, in words for the manager; empty when there is nothing to ask: he plays already, or nobody is worse than he.</summary>
    public string Tell(Club club, Cricketer player)
    {
        string eleven = TellOfEleven(club, player);
        string six = world.Sixes.WorseThan(player, club) is { } worse ? $"In five-over matches he would play in place of {worse.Name}." : "";
        return $"{eleven} {six}".Trim();
    }

    string TellOfEleven(Club club, Cricketer player)
    {
        if (world.Orders.Kept(club, Orders.Usual) is not { } kept || With(player, kept.First, club, world.SquadOf(club), Notable) is not { } order) return "";
        var leaves = kept.First.BattingOrder.Except(order.BattingOrder).Select(world.Cricketers.Find).FirstOrDefault(other => other?.ClubId == club.Id);
        int place = order.BattingPositions.Find(place => place.PlayerId == player.Id)!.Position;
        int overs = order.BowlingPositions.Count(over => over.PlayerId == player.Id);
        string fields = order.WicketKeeperId == player.Id ? " and keep wicket" : overs > 0 ? $" and bowl {Quantity.Of(overs, "over")}" : "";
        string does = $"He would bat at {place}{fields}";
        return leaves == null ? $"{does}." : $"{does}, and {leaves.Name} would make room for him.";
    }

    public void Include(Club club, Cricketer player)
    {
        world.Sixes.Include(player, club);
        foreach (var kept in world.KeptOrdersOf[club.Id]) Include(player, kept, club, Notable);
    }

    /// <summary>
    /// The same for whoever is lent for some matches, where a line-up has been set for one of them. A side that is kept for all finds him by itself.
    /// </summary>
    public void Welcome(Club club, Cricketer guest)
    {
        foreach (var kept in world.KeptOrdersOf[club.Id].Where(kept => kept.MatchId != 0)) Include(guest, kept, club, least: 0);
    }

    /// <summary>Somebody comes back who was lent for a day of the alliance cup.</summary>
    public void TakeBack(Club club, Cricketer player)
    {
        if (world.Orders.Kept(club, Orders.ForAllianceCup) is { } kept) Include(player, kept, club, least: 0);
    }

    /// <summary>An order for one match with somebody who has been lent for it; null: he wouldn't help.</summary>
    /// <param name="squad">Who can play there, as they are today.</param>
    public MatchOrder? WithGuest(Cricketer guest, MatchOrder order, Club club, List<Player> squad) =>
        With(guest, order, club, squad.ConvertAll(player => world.CardOf(world.Cricketers[player.Id])), least: 0);

    void Include(Cricketer player, KeptOrder kept, Club club, float least)
    {
        var squad = SquadFor(kept, club);
        if (With(player, kept.First, club, squad, least) is not { } first) return;
        var second = With(player, kept.Copy(batsSecond: true), club, squad, least);
        (world.KeptOrders.Change(kept).First, kept.Second) = (first, second ?? first.Copy());
    }

    /// <summary>Who can play by an order, with those who are lent for its matches.</summary>
    List<Player> SquadFor(KeptOrder kept, Club club)
    {
        if (world.Matches.Find(kept.MatchId) is { } match) return world.ReadyOf(club, match).ConvertAll(world.CardOf);
        var squad = world.SquadOf(club);
        if (kept.Type == Orders.ForAllianceCup) squad.AddRange(world.MatchDays.GuestsOf(club).Select(world.CardOf));
        return squad;
    }

    /// <summary>The order with the player in place of the one who helps it least; all else stays as the manager wants it. Null: he wouldn't help it.</summary>
    /// <param name="squad">Who can play by it.</param>
    /// <param name="least">By how much he has to help it.</param>
    MatchOrder? With(Cricketer newcomer, MatchOrder kept, Club club, List<Player> squad, float least)
    {
        if (kept.BattingOrder.Contains(newcomer.Id)) return null;
        // those who play now: whoever has left the club has somebody in his place already
        var order = kept.Copy();
        Substitutes.StepIn(order, squad.FindAll(player => player.Id != newcomer.Id));
        List<int> eleven = [.. order.BattingOrder];
        var twelve = squad.FindAll(player => player.Id == newcomer.Id || eleven.Contains(player.Id));
        if (twelve.Count < LineupRules.Eleven) return null;
        var pitch = world.Stadiums.PitchOf(club, null);
        if (!Lineups.ChooseForLong(twelve, pitch).BattingOrder.Contains(newcomer.Id)) return null;
        // an all-rounder is worth more to them than he seems among the bowlers
        int leaves = eleven.MaxBy(StrengthWithout);
        if (StrengthWithout(leaves) < StrengthWithout(newcomer.Id) + least) return null;
        var best = Lineups.ChooseForLong(twelve.FindAll(player => player.Id != leaves), pitch);

        eleven.Remove(leaves);
        eleven.Insert(best.BattingOrder.ToList().IndexOf(newcomer.Id), newcomer.Id);
        order.BattingPositions = [.. eleven.Select((id, i) => BattingPosition.Create(i + 1, id))];
        if (order.CaptainId == leaves) order.CaptainId = best.CaptainId;
        if (order.WicketKeeperId == leaves || best.WicketKeeperId == newcomer.Id && Squads.RoleOf(newcomer) == Role.Keeper)
            order.WicketKeeperId = best.WicketKeeperId;
        HandOver(order, leaves, newcomer.Id, best, twelve);
        if (LineupRules.Problem(order, squad.ConvertAll(player => player.Id)) != null)
            (order.BowlingPositions, order.WicketKeeperId) = (best.BowlingPositions, best.WicketKeeperId);
        return order;

        float StrengthWithout(int id)
        {
            var side = twelve.FindAll(player => player.Id != id);
            return Strength.Of(side, inMatch: true).Total + Lineups.WorthOfKeeping * side.Max(player => player.WicketKeepingStars);
        }
    }

    /// <summary>
    /// The newcomer takes over all the overs of the one who leaves, or else of the weakest bowler. If he shouldn't bowl, somebody else takes over what has
    /// nobody any more.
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
        // the new ball is for seamers: he changes overs with whoever bowls the other way, where that suits both
        int sign = Spins(heir) == true ? 1 : -1;
        int other = bowl.Where(id => id != from && Spins(id) != Spins(heir)).Prepend(heir).MinBy(id => sign * WithNewBall(id));
        foreach (var over in order.BowlingPositions)
            if (over.PlayerId == heir || over.PlayerId == other) over.PlayerId = over.PlayerId == heir ? other : heir;

        bool? Spins(int id) => squad.Find(player => player.Id == id)?.Spins();
        int WithNewBall(int id) => order.BowlingPositions.Count(over => over.PlayerId == id && over.OverNumber <= MatchInning.NewBallOvers);
    }
}

sealed partial class World
{
    public Inclusion Inclusion => field ??= Part<Inclusion>();
}
