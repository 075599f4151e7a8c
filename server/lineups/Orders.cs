namespace Vantrel.Server;

/// <summary>The line-ups that managers have saved, either for a single match or for all matches without one of their own.</summary>
sealed class Orders(World world)
{
    public const string Usual = LineupRules.Usual, ForCups = "CUP", ForAllianceCup = LineupRules.ForAllianceCup, ForSeam = "PACE", ForSpin = "SPIN";

    /// <summary>The kinds of line-up that managers can save for several matches. All but the first are for members.</summary>
    public static readonly DefaultMatchOrderType[] Kinds =
    [
        new() { Type = Usual, Label = "Usual side" }, new() { Type = ForSeam, Label = "For green pitches" },
        new() { Type = ForSpin, Label = "For crumbling pitches" }, new() { Type = ForCups, Label = "Cup side" },
    ];

    /// <summary>Not a saved line-up: the game chooses this one from the current squad.</summary>
    public static readonly DefaultMatchOrderType BestNow = new() { Type = "BEST", Label = "Best eleven now" };

    /// <summary>The best eleven of those who play for the club on a match day of the alliance cup.</summary>
    public static DefaultMatchOrderType BestOn(int dayId) => new() { Type = $"{BestNow.Type}{dayId}", Label = BestNow.Label };

    public KeptOrder? ForMatch(Club club, int matchId) => world.KeptOrdersOf[club.Id].Find(kept => kept.MatchId == matchId);

    public KeptOrder? Kept(Club club, string type) =>
        world.KeptOrdersOf[club.Id].Find(kept => kept.MatchId == 0 && kept.Type == type);

    /// <summary>The saved line-up for the alliance cup, or else the usual one. Null if there is neither.</summary>
    public KeptOrder? KeptForAlliance(Club club) => Kept(club, ForAllianceCup) ?? Kept(club, Usual);

    /// <summary>
    /// The saved line-up for a match: the match's own one, or else the one for such matches or pitches. Null if there is none, or if a trainer
    /// chooses who plays.
    /// </summary>
    /// <param name="match">Null for the usual line-up.</param>
    public KeptOrder? KeptFor(Club club, LeagueMatch? match) => match == null ? Kept(club, Usual)
        : !world.ClubMatches.KindOf(match).HasLineups ? null : ForMatch(club, match.Id) ?? SideFor(club, match);

    /// <summary>The saved line-up for matches or pitches like those of a match, or else the usual one. Null if there is none.</summary>
    public KeptOrder? SideFor(Club club, LeagueMatch match)
    {
        string type = world.ClubMatches.KindOf(match).Lineup;
        return (type == Usual ? null : Kept(club, type)) ?? Kept(club, KindFor(world.Stadiums.PitchOf(club, match))) ?? Kept(club, Usual);
    }

    /// <summary>The kind of line-up that suits a pitch.</summary>
    static string KindFor(PitchDetailsData pitch) =>
        pitch.Seam > Math.Max(100, pitch.Spin) ? ForSeam : pitch.Spin > Math.Max(100, pitch.Seam) ? ForSpin : Usual;

    /// <summary>
    /// The order by which a club plays a match: the saved line-up for it, or else the eleven that <see cref="Lineups"/> chooses. Players who aren't
    /// available are replaced. The saved line-up itself doesn't change, so it counts again when they are back.
    /// </summary>
    /// <param name="match">Null if the order isn't for a certain match.</param>
    /// <param name="opponent">The opponent, or null if it isn't known.</param>
    /// <param name="batsSecond">Whether the order for batting second is wanted.</param>
    public MatchOrder Of(Club club, LeagueMatch? match, List<Player> squad, PitchDetailsData pitch, Club? opponent = null, bool batsSecond = false) =>
        Of(KeptFor(club, match), club, squad, pitch, match, opponent, batsSecond);

    /// <summary>
    /// The players who take part for a club in a future match, or else in its next one. If fewer than eleven are available, all of these.
    /// </summary>
    public List<Player> ElevenOf(Club club, LeagueMatch? match = null)
    {
        bool isToCome = match is { Status: MatchStatus.Future };
        var squad = isToCome ? world.AvailableOf(club, match!) : world.AvailableOf(club);
        if (!isToCome) match = world.NextOf(club);
        if (squad.Count < LineupRules.Eleven) return squad;
        var pitch = world.Stadiums.PitchOf(club, match);
        return Lineups.Batsmen(Of(club, match, squad, pitch), squad);
    }

    /// <summary>
    /// The players who would take part in a match that isn't planned yet. A line-up that was set for the next match alone doesn't count.
    /// </summary>
    public List<Player> ElevenOf(Club club, ClubMatchKind kind)
    {
        var squad = world.AvailableOf(club);
        var kept = Kept(club, kind.Lineup) ?? Kept(club, Usual);
        return squad.Count < LineupRules.Eleven ? squad : Lineups.Batsmen(Of(kept, club, squad, world.Stadiums.PitchOf(club, null)), squad);
    }

    /// <param name="kept">The saved line-up, or null if there is none.</param>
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
    /// The choice at the toss. A line-up that is saved for all matches follows the pitch, but a side that never slogs isn't made to bat first. If the
    /// pitch makes little difference, the manager's choice counts.
    /// </summary>
    static int TossOf(KeptOrder kept, MatchOrder order, List<Player> squad, PitchDetailsData pitch)
    {
        int? wanted = kept is { MatchId: 0, Type: not (ForSeam or ForSpin) } ? TossOn(pitch, order, squad) : null;
        return wanted == 0 && Lineups.NeverSlogs(kept.First) ? kept.First.Toss : wanted ?? kept.First.Toss;
    }

    static int? TossOn(PitchDetailsData pitch, MatchOrder order, List<Player> squad) =>
        Lineups.TossOn(pitch, squad.FindAll(player => order.BowlingPositions.Exists(over => over.PlayerId == player.Id)));

    /// <summary>Adds players who were lent to the club for a match: a line-up that is saved for all matches doesn't include them.</summary>
    MatchOrder Welcome(MatchOrder order, Club club, List<Player> squad)
    {
        foreach (var guest in squad.Where(player => player.TeamId != club.Id && !order.BattingOrder.Contains(player.Id)))
            order = world.Inclusion.WithGuest(world.Cricketers[guest.Id], order, club, squad) ?? order;
        return order;
    }

    /// <summary>Whether a manager has saved a line-up for a league match, or one that is used there.</summary>
    public bool HasForLeague(Club club) => world.KeptOrdersOf[club.Id].Exists(kept =>
        kept.MatchId == 0 ? kept.Type is not (ForCups or ForAllianceCup) : world.Matches.Find(kept.MatchId) is { LeagueId: not 0 });

    /// <summary>Whether a manager has saved a line-up for a match in which no better player is missing.</summary>
    public bool Stands(Club club, LeagueMatch match) => KeptFor(club, match) != null && world.Inclusion.AdviceFor(club, match) == "";

    /// <summary>How much worse a club bats against spin than against pace, as a fraction. Negative if it bats better.</summary>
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

    /// <summary>Clamps the numbers of an order that has come from outside to those that managers can choose.</summary>
    public static MatchOrder Limit(MatchOrder order)
    {
        order.Toss = order.Toss == 1 ? 1 : 0;
        order.PowerplayOver = Math.Clamp(order.PowerplayOver, 1, LineupRules.LastPowerplay);
        order.BattingFirstTarget = Math.Clamp(order.BattingFirstTarget, 0, 400);
        order.SetAggressionValues(order.GetAggressionValues().ConvertAll(level => Math.Clamp(level, -1, 5)));
        return order;
    }

    /// <summary>Checks and saves a line-up.</summary>
    /// <param name="matchId">0 for all matches without a line-up of their own.</param>
    /// <param name="setFor">The players who are available in the match for which the line-up was set. It can include players who were only lent for
    /// that match, who are replaced in others. Null if it wasn't set for a match.</param>
    public void Save(Club club, int matchId, string type, MatchOrder first, MatchOrder second, List<Cricketer>? setFor = null)
    {
        List<int> squad = setFor == null ? club.PlayerIds : [.. club.PlayerIds.Union(setFor.Select(player => player.Id))];
        foreach (var order in new[] { first, second })
            if (LineupRules.Problem(order, squad) is { } problem) throw new Refusal(problem);
        var kept = (matchId == 0 ? Kept(club, type) : ForMatch(club, matchId))
            ?? world.KeptOrders.Add(new() { ClubId = club.Id, MatchId = matchId, Type = type });
        // line-ups of single matches that are the same as the saved one change with it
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
    /// Saves the line-up of one match for all others too. If the pitch decides the toss in that match, the saved choice stays as it was, since the
    /// new one says nothing about other pitches.
    /// </summary>
    public void SaveForAll(Club club, string type, MatchOrder first, MatchOrder second, LeagueMatch match)
    {
        var (ready, side) = (world.ReadyOf(club, match), first.Copy());
        bool isAsked = type is not (ForSeam or ForSpin) && TossOn(world.Stadiums.PitchOf(club, match), first, ready.ConvertAll(world.CardOf)) != null;
        if (isAsked && Kept(club, type) is { } before) side.Toss = before.First.Toss;
        Save(club, 0, type, side, second, ready);
    }

    /// <summary>Whether the line-up of a match is the same as a saved one, with the choice that the saved one makes at the toss there.</summary>
    public bool Follows(KeptOrder own, KeptOrder kept, LeagueMatch match) => own.IsLike(kept) && own.First.Toss == TossIn(match, kept);

    int TossIn(LeagueMatch match, KeptOrder kept)
    {
        var club = world.Clubs[kept.ClubId];
        return TossOf(kept, kept.First, world.ReadyOf(club, match).ConvertAll(world.CardOf), world.Stadiums.PitchOf(club, match));
    }

    /// <summary>
    /// Called when the manager has unlocked all levels of aggression. Line-ups with the assistant's old plan for batting first get her new one.
    /// </summary>
    public void UnleashBatsmen(int clubId)
    {
        var (before, now) = (Lineups.PlanOfFirst(hasExtremes: false), Lineups.PlanOfFirst(hasExtremes: true));
        foreach (var kept in world.KeptOrdersOf[clubId].Where(kept => kept.First.GetAggressionValues().SequenceEqual(before)))
            world.KeptOrders.Change(kept).First.SetAggressionValues(now);
    }

    /// <summary>Removes all line-ups for a match that is over.</summary>
    public void Forget(int matchId)
    {
        foreach (var kept in world.KeptOrdersFor[matchId]) world.KeptOrders.Remove(kept);
    }
}

/// <summary>A line-up that a manager has saved.</summary>
sealed class KeptOrder : Entity
{
    public int ClubId;

    /// <summary>0 if the line-up is saved by its <see cref="Type"/>, for all matches.</summary>
    public int MatchId;
    public string Type = "";

    /// <summary>The orders for batting first and for batting second.</summary>
    public MatchOrder First = new(), Second = new();

    /// <summary>A copy of one of the orders. Both have the captain, the keeper and the toss of the first.</summary>
    public MatchOrder Copy(bool batsSecond)
    {
        var order = (batsSecond ? Second : First).Copy();
        (order.CaptainId, order.WicketKeeperId, order.Toss) = (First.CaptainId, First.WicketKeeperId, First.Toss);
        return order;
    }

    /// <summary>Whether two line-ups are the same, apart from the choice at the toss.</summary>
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
