namespace Vantrel.Server;

/// <summary>The line-ups that managers have left: for a single match, or for all that have none of their own.</summary>
sealed class Orders(World world)
{
    public const string Usual = LineupRules.Usual, ForCups = "CUP", ForAllianceCup = LineupRules.ForAllianceCup, ForSeam = "PACE", ForSpin = "SPIN";

    /// <summary>The kinds of line-up that can be kept. Those after the first are for members.</summary>
    public static readonly DefaultMatchOrderType[] Kinds =
    [
        new() { Type = Usual, Label = "Usual side" }, new() { Type = ForSeam, Label = "For green pitches" },
        new() { Type = ForSpin, Label = "For crumbling pitches" }, new() { Type = ForCups, Label = "Cup side" },
    ];

    /// <summary>Nobody keeps this one: the game chooses it from the squad as it is.</summary>
    public static readonly DefaultMatchOrderType BestNow = new() { Type = "BEST", Label = "Best eleven now" };

    /// <summary>The same, of those who play for the club on a day of the alliance cup.</summary>
    public static DefaultMatchOrderType BestOn(int dayId) => new() { Type = $"{BestNow.Type}{dayId}", Label = BestNow.Label };

    public KeptOrder? ForMatch(Club club, int matchId) => world.KeptOrdersOf[club.Id].Find(kept => kept.MatchId == matchId);

    public KeptOrder? Kept(Club club, string type) =>
        world.KeptOrdersOf[club.Id].Find(kept => kept.MatchId == 0 && kept.Type == type);

    /// <summary>What a manager has left for the alliance cup.</summary>
    public KeptOrder? KeptForAlliance(Club club) => Kept(club, ForAllianceCup) ?? Kept(club, Usual);

    /// <summary>
    /// What a manager has left for a match: a line-up of its own, or the side that he keeps for such matches or pitches. Null where a trainer lines up.
    /// </summary>
    /// <param name="match">Null: any.</param>
    public KeptOrder? KeptFor(Club club, LeagueMatch? match) => match == null ? Kept(club, Usual)
        : !world.ClubMatches.KindOf(match).HasLineups ? null : ForMatch(club, match.Id) ?? SideFor(club, match);

    /// <summary>The side that he keeps for such matches or pitches.</summary>
    public KeptOrder? SideFor(Club club, LeagueMatch match)
    {
        string type = world.ClubMatches.KindOf(match).Lineup;
        return (type == Usual ? null : Kept(club, type)) ?? Kept(club, KindFor(world.Stadiums.PitchOf(club, match))) ?? Kept(club, Usual);
    }

    /// <summary>The kind of line-up that suits a pitch.</summary>
    static string KindFor(PitchDetailsData pitch) =>
        pitch.Seam > Math.Max(100, pitch.Spin) ? ForSeam : pitch.Spin > Math.Max(100, pitch.Seam) ? ForSpin : Usual;

    /// <summary>
    /// How a club plays a match: as its manager has ordered for it, as he usually does, or as anybody sensible would. Somebody steps in for each
    /// who can't play. What the manager has left stays as it is: when the player is back, it holds again.
    /// </summary>
    /// <param name="match">Null: it isn't meant for any.</param>
    /// <param name="opponent">Against whom, where that is known.</param>
    /// <param name="batsSecond">The order for bowling first.</param>
    public MatchOrder Of(Club club, LeagueMatch? match, List<Player> squad, PitchDetailsData pitch, Club? opponent = null, bool batsSecond = false)
    {
        var kept = KeptFor(club, match);
        var order = Of(kept, club, squad, pitch, opponent, batsSecond);
        if (match != null) AdaptToss(order, kept, squad, pitch);
        return order;
    }

    /// <summary>Those who play for a club in a match that is still to come, or else in its next one; all that there are where they aren't eleven.</summary>
    public List<Player> ElevenOf(Club club, LeagueMatch? match = null)
    {
        bool isToCome = match is { Status: MatchStatus.Future };
        var squad = isToCome ? world.AvailableOf(club, match!) : world.AvailableOf(club);
        if (!isToCome) match = world.NextOf(club);
        if (squad.Count < LineupRules.Eleven) return squad;
        var pitch = world.Stadiums.PitchOf(club, match);
        return Lineups.Batsmen(Of(club, match, squad, pitch), squad);
    }

    /// <summary>Those who would play in a match that isn't planned yet: whom the manager sends into his next one says nothing about it.</summary>
    public List<Player> ElevenOf(Club club, ClubMatchKind kind)
    {
        var squad = world.AvailableOf(club);
        var kept = Kept(club, kind.Lineup) ?? Kept(club, Usual);
        return squad.Count < LineupRules.Eleven ? squad : Lineups.Batsmen(Of(kept, club, squad, world.Stadiums.PitchOf(club, null)), squad);
    }

    /// <param name="kept">What his manager has left; null: nothing.</param>
    public MatchOrder Of(KeptOrder? kept, Club club, List<Player> squad, PitchDetailsData pitch, Club? opponent = null, bool batsSecond = false)
    {
        if (kept == null)
            return Lineups.Choose(squad, pitch, opponent == null ? 0 : WeaknessAgainstSpin(opponent), temper: world.IsManaged(club.Id) ? 0 : club.Id);
        var order = kept.Copy(batsSecond);
        order.Toss = kept.OwnToss ?? kept.First.Toss;
        Substitutes.StepIn(order, squad);
        if (kept.MatchId == 0) order = Welcome(order, club, squad);
        return LineupRules.Problem(order, squad.ConvertAll(player => player.Id)) == null ? order : Substitutes.Mend(order, squad, pitch);
    }

    /// <summary>
    /// A side that is kept for all matches does with the toss what the pitch wants; but no pitch has a side bat first that never slogs. Where it hardly
    /// matters, his manager has his way.
    /// </summary>
    public static void AdaptToss(MatchOrder order, KeptOrder? kept, List<Player> squad, PitchDetailsData pitch)
    {
        if (kept is not { MatchId: 0, Type: not (ForSeam or ForSpin) }) return;
        int? wanted = TossOn(pitch, order, squad);
        if (wanted == 1 || wanted == 0 && !Lineups.NeverSlogs(kept.First)) order.Toss = wanted.Value;
    }

    static int? TossOn(PitchDetailsData pitch, MatchOrder order, List<Player> squad) =>
        Lineups.TossOn(pitch, squad.FindAll(player => order.BowlingPositions.Exists(over => over.PlayerId == player.Id)));

    /// <summary>
    /// What a manager who keeps a side does with the toss where no pitch asks for anything. What he sets for a pitch that does says nothing about that,
    /// and it stays as it was.
    /// </summary>
    /// <param name="match">For which he sets it; null: for none.</param>
    public int OwnToss(Club club, string type, LeagueMatch? match, MatchOrder first)
    {
        bool isAsked = match != null && type is not (ForSeam or ForSpin)
            && TossOn(world.Stadiums.PitchOf(club, match), first, world.ReadyOf(club, match).ConvertAll(world.CardOf)) != null;
        return isAsked && Kept(club, type) is { } before ? before.OwnToss ?? before.First.Toss : first.Toss;
    }

    /// <summary>Whoever has been lent for a match has come to play, and a side that is kept for all doesn't know him.</summary>
    MatchOrder Welcome(MatchOrder order, Club club, List<Player> squad)
    {
        foreach (var guest in squad.Where(player => player.TeamId != club.Id && !order.BattingOrder.Contains(player.Id)))
            order = world.Inclusion.WithGuest(world.Cricketers[guest.Id], order, club, squad) ?? order;
        return order;
    }

    /// <summary>Whether a manager has left a line-up for a league match, or one that plays there when it has none of its own.</summary>
    public bool HasForLeague(Club club) => world.KeptOrdersOf[club.Id].Exists(kept =>
        kept.MatchId == 0 ? kept.Type is not (ForCups or ForAllianceCup) : world.Matches.Find(kept.MatchId) is { LeagueId: not 0 });

    /// <summary>Whether a manager has left a line-up that can play a match as it is.</summary>
    public bool Stands(Club club, LeagueMatch match) => KeptFor(club, match) != null && AdviceFor(club, match) == "";

    /// <summary>
    /// What is wrong with the line-up that a manager keeps, when it would play this match: it doesn't know who has come since, or got better.
    /// </summary>
    public string AdviceFor(Club club, LeagueMatch match) => Advise(MissedFor(club, match));

    public static string Advise(List<(Player Missed, Player Playing)> missed) => missed switch
    {
        [] => "",
        [var one] => $"{one.Missed.Name} is better than {one.Playing.Name}",
        [var best, .. var others] => $"{best.Missed.Name} and {Quantity.Of(others.Count, "other")} are better than some who play",
    };

    /// <summary>Who doesn't play there, but should, the best first, and in whose place.</summary>
    public List<(Player Missed, Player Playing)> MissedFor(Club club, LeagueMatch match)
    {
        if (ForMatch(club, match.Id) != null || KeptFor(club, match) == null) return [];
        var squad = world.ReadyOf(club, match).ConvertAll(world.CardOf);
        var pitch = world.Stadiums.PitchOf(club, match);
        var (kept, best) = (Lineups.Batsmen(Of(club, match, squad, pitch), squad), Lineups.Batsmen(Lineups.Choose(squad, pitch), squad));
        // crafts can't be compared, so bowlers come for bowlers; and the best for the weakest: the others who go may only be tired
        return
        [
            .. best.Except(kept).OrderBy(IsBowler).ThenByDescending(Stars).Zip(kept.Except(best).OrderBy(IsBowler).ThenBy(Stars))
                .Where(pair => IsBetter(pair.First, pair.Second) && MakesStronger(pair.First, pair.Second)).OrderByDescending(pair => Stars(pair.First)),
        ];

        // as the manager sees it when he has followed. How well somebody keeps wicket isn't in it
        bool MakesStronger(Player one, Player other) => one.WicketKeepingStars == Stars(one)
            || Strength.Of(kept.ConvertAll(player => player == other ? one : player)).Total > Strength.Of(kept).Total;

        static bool IsBowler(Player player) => Lineups.AsBowler(player) == Stars(player);

        // what a bowler bats only counts among bowlers
        static bool IsBetter(Player one, Player other) => IsBowler(one) == IsBowler(other) ? Stars(one) > LineupRules.Notable * Stars(other)
            : Best(one) > LineupRules.Notable * Best(other);

        static float Best(Player player) => Math.Max(player.WicketKeepingStars, Math.Max(player.BattingStars, player.BowlingStars));

        static float Stars(Player player) => Math.Max(player.WicketKeepingStars, Math.Max(player.BattingStars, Lineups.AsBowler(player)));
    }

    /// <summary>How much worse a club bats against spin than against pace, as a part; below 0: better.</summary>
    float WeaknessAgainstSpin(Club club)
    {
        float pace = 0, spin = 0;
        foreach (int id in club.PlayerIds)
        {
            pace += world.Cricketers[id].BattingSeam;
            spin += world.Cricketers[id].BattingSpin;
        }
        return pace == 0 ? 0 : 1 - spin / pace;
    }

    /// <summary>Brings all figures of an order from outside into the limits that managers have.</summary>
    public static MatchOrder Limit(MatchOrder order)
    {
        order.Toss = order.Toss == 1 ? 1 : 0;
        order.PowerplayOver = Math.Clamp(order.PowerplayOver, 1, LineupRules.LastPowerplay);
        order.BattingFirstTarget = Math.Clamp(order.BattingFirstTarget, 0, 400);
        order.SetAggressionValues(order.GetAggressionValues().ConvertAll(level => Math.Clamp(level, -1, 5)));
        return order;
    }

    /// <summary>Keeps a line-up after checking it.</summary>
    /// <param name="matchId">0: for all matches that have none of their own.</param>
    /// <param name="setFor">Those who can play where he has set it. Who only helps the club there can stand in it too, and is replaced elsewhere.</param>
    /// <param name="ownToss">What he does with the toss where the pitch has no say; null: as in the first order.</param>
    public void Save(Club club, int matchId, string type, MatchOrder first, MatchOrder second, List<Cricketer>? setFor = null, int? ownToss = null)
    {
        List<int> squad = setFor == null ? club.PlayerIds : [.. club.PlayerIds.Union(setFor.Select(player => player.Id))];
        foreach (var order in new[] { first, second })
            if (LineupRules.Problem(order, squad) is { } problem) throw new Refusal(problem);
        var kept = (matchId == 0 ? Kept(club, type) : ForMatch(club, matchId))
            ?? world.KeptOrders.Add(new() { ClubId = club.Id, MatchId = matchId, Type = type });
        // a match that was to be played by the kept side goes on with it
        var followers = matchId != 0 ? [] : (from own in world.KeptOrdersOf[club.Id]
                                             let match = world.Matches.Find(own.MatchId)
                                             where match != null && SideFor(club, match) == kept && Follows(own, kept, match)
                                             select (own, match)).ToList();
        (world.KeptOrders.Change(kept).First, kept.Second, kept.OwnToss) = (first, second, ownToss);
        foreach (var (own, match) in followers)
        {
            var side = first.Copy();
            side.Toss = TossIn(match, kept);
            (world.KeptOrders.Change(own).First, own.Second) = (side, second);
        }
    }

    /// <summary>Whether a line-up for a match is the side that is kept, with what that does there at the toss.</summary>
    public bool Follows(KeptOrder own, KeptOrder kept, LeagueMatch match) => own.IsLike(kept, kept.First.Toss) || own.IsLike(kept, TossIn(match, kept));

    int TossIn(LeagueMatch match, KeptOrder kept)
    {
        var order = kept.First.Copy();
        order.Toss = kept.OwnToss ?? order.Toss;
        var club = world.Clubs[kept.ClubId];
        var squad = world.ReadyOf(club, match).ConvertAll(world.CardOf);
        AdaptToss(order, kept, squad, world.Stadiums.PitchOf(club, match));
        return order.Toss;
    }

    /// <summary>Whoever has left it to his assistant how hard his side bats first gets what she proposes once all levels are open to him.</summary>
    public void UnleashBatsmen(int clubId)
    {
        var (before, now) = (Lineups.PlanOfFirst(hasExtremes: false), Lineups.PlanOfFirst(hasExtremes: true));
        foreach (var kept in world.KeptOrdersOf[clubId].Where(kept => kept.First.GetAggressionValues().SequenceEqual(before)))
            world.KeptOrders.Change(kept).First.SetAggressionValues(now);
    }

    /// <summary>The orders of matches that are over are forgotten.</summary>
    public void Forget(int matchId)
    {
        foreach (var kept in world.KeptOrdersFor[matchId]) world.KeptOrders.Remove(kept);
    }
}

/// <summary>A line-up that a manager has left.</summary>
sealed class KeptOrder : Entity
{
    public int ClubId;

    /// <summary>0: it is kept under its type, for any match.</summary>
    public int MatchId;
    public string Type = "";

    /// <summary>For batting first, and for bowling first.</summary>
    public MatchOrder First = new(), Second = new();

    /// <summary>What he does with the toss where the pitch has no say; null: as in the first order.</summary>
    public int? OwnToss;

    /// <summary>A copy of one of the orders. Both have the captain and the keeper of the first.</summary>
    public MatchOrder Copy(bool batsSecond)
    {
        var order = (batsSecond ? Second : First).Copy();
        (order.CaptainId, order.WicketKeeperId) = (First.CaptainId, First.WicketKeeperId);
        return order;
    }

    /// <param name="toss">What the other one does with it there.</param>
    public bool IsLike(KeptOrder other, int toss)
    {
        var first = other.First.Copy();
        first.Toss = toss;
        return First.EncodeToJson() == first.EncodeToJson() && Second.EncodeToJson() == other.Second.EncodeToJson();
    }
}

sealed partial class World
{
    public Table<KeptOrder> KeptOrders => field ??= Table<KeptOrder>();
    public Index<int, KeptOrder> KeptOrdersOf => field ??= KeptOrders.By(kept => kept.ClubId);
    public Index<int, KeptOrder> KeptOrdersFor => field ??= KeptOrders.By(kept => kept.MatchId);
    public Orders Orders => field ??= Part<Orders>();
}
