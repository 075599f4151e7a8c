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
    public MatchOrder Of(Club club, LeagueMatch? match, List<Player> squad, PitchDetailsData pitch, Club? opponent = null, bool batsSecond = false) =>
        Of(KeptFor(club, match), club, squad, pitch, match, opponent, batsSecond);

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
    public MatchOrder Of(KeptOrder? kept, Club club, List<Player> squad, PitchDetailsData pitch, LeagueMatch? match = null, Club? opponent = null,
        bool batsSecond = false)
    {
        if (kept == null)
            return Lineups.Choose(squad, pitch, opponent == null ? 0 : WeaknessAgainstSpin(opponent), temper: world.IsManaged(club.Id) ? 0 : club.Id);
        var order = kept.Copy(batsSecond);
        Substitutes.StepIn(order, squad);
        if (kept.MatchId == 0) order = Welcome(order, club, squad);
        if (LineupRules.Problem(order, squad.ConvertAll(player => player.Id)) != null) order = Substitutes.Mend(order, squad, pitch);
        if (match != null) order.Toss = TossOf(kept, order, squad, pitch);
        return order;
    }

    /// <summary>
    /// A side that is kept for all matches does with the toss what the pitch wants; but no pitch has a side bat first that never slogs. Where it hardly
    /// matters, its manager has his way.
    /// </summary>
    static int TossOf(KeptOrder kept, MatchOrder order, List<Player> squad, PitchDetailsData pitch)
    {
        int? wanted = kept is { MatchId: 0, Type: not (ForSeam or ForSpin) } ? TossOn(pitch, order, squad) : null;
        return wanted == 0 && Lineups.NeverSlogs(kept.First) ? kept.First.Toss : wanted ?? kept.First.Toss;
    }

    static int? TossOn(PitchDetailsData pitch, MatchOrder order, List<Player> squad) =>
        Lineups.TossOn(pitch, squad.FindAll(player => order.BowlingPositions.Exists(over => over.PlayerId == player.Id)));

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
    public bool Stands(Club club, LeagueMatch match) => KeptFor(club, match) != null && world.Inclusion.AdviceFor(club, match) == "";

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
    public void Save(Club club, int matchId, string type, MatchOrder first, MatchOrder second, List<Cricketer>? setFor = null)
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
        (world.KeptOrders.Change(kept).First, kept.Second) = (first, second);
        foreach (var (own, match) in followers)
        {
            var side = first.Copy();
            side.Toss = TossIn(match, kept);
            (world.KeptOrders.Change(own).First, own.Second) = (side, second);
        }
    }

    /// <summary>
    /// Keeps a side that he has set for one match for all others too. If its pitch asks for something at the toss, that says nothing about what he does on
    /// others, and stays as it was.
    /// </summary>
    public void SaveForAll(Club club, string type, MatchOrder first, MatchOrder second, LeagueMatch match)
    {
        var (ready, side) = (world.ReadyOf(club, match), first.Copy());
        bool isAsked = type is not (ForSeam or ForSpin) && TossOn(world.Stadiums.PitchOf(club, match), first, ready.ConvertAll(world.CardOf)) != null;
        if (isAsked && Kept(club, type) is { } before) side.Toss = before.First.Toss;
        Save(club, 0, type, side, second, ready);
    }

    /// <summary>Whether a line-up for a match is the side that is kept, with what that does there at the toss.</summary>
    public bool Follows(KeptOrder own, KeptOrder kept, LeagueMatch match) => own.IsLike(kept) && own.First.Toss == TossIn(match, kept);

    int TossIn(LeagueMatch match, KeptOrder kept)
    {
        var club = world.Clubs[kept.ClubId];
        return TossOf(kept, kept.First, world.ReadyOf(club, match).ConvertAll(world.CardOf), world.Stadiums.PitchOf(club, match));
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

    /// <summary>A copy of one of the orders. Both have the captain, the keeper and the toss of the first.</summary>
    public MatchOrder Copy(bool batsSecond)
    {
        var order = (batsSecond ? Second : First).Copy();
        (order.CaptainId, order.WicketKeeperId, order.Toss) = (First.CaptainId, First.WicketKeeperId, First.Toss);
        return order;
    }

    /// <summary>Whether both have everybody do the same, whatever they do with the toss.</summary>
    public bool IsLike(KeptOrder other)
    {
        return Plan(First) == Plan(other.First) && Plan(Second) == Plan(other.Second);

        static string Plan(MatchOrder order)
        {
            var plan = order.Copy();
            plan.Toss = 0;
            return plan.EncodeToJson();
        }
    }
}

sealed partial class World
{
    public Table<KeptOrder> KeptOrders => field ??= Table<KeptOrder>();
    public Index<int, KeptOrder> KeptOrdersOf => field ??= KeptOrders.By(kept => kept.ClubId);
    public Index<int, KeptOrder> KeptOrdersFor => field ??= KeptOrders.By(kept => kept.MatchId);
    public Orders Orders => field ??= Part<Orders>();
}
