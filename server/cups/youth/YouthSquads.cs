namespace Vantrel.Server;

/// <summary>
/// Chooses who plays for a club in the <see cref="YouthCup"/>: young players from its squad and, because hardly any
/// club has eleven of them, juniors from its school.
/// </summary>
sealed class YouthSquads(World world) : IDaily
{
    /// <summary>The range of the juniors' IDs. World tour players have higher IDs.</summary>
    const int FirstJunior = Player.MaxIdWithPage + 1;
    const int LastJunior = 899_999_999;

    const int MaxAgeInDays = 20 * Player.DaysAYear - 1;
    const int MinJuniorAge = 15;
    const int MaxJuniorAge = 18;

    /// <summary>
    /// The roles of the eleven juniors. Young players from the squad replace juniors, starting with the last one.
    /// </summary>
    const string Roles = "KWBWBWAWBWB";

    /// <summary>
    /// The juniors' strength as a fraction of what is usual in their division. Their age lowers it further.
    /// </summary>
    const float RelativeStrength = .7f;

    /// <summary>
    /// In its best year, a school's juniors are stronger than usual by the fraction <see cref="GreatYear"/>. The
    /// exponent <see cref="Rarity"/> makes such years rare. But there are so many schools that a few can always
    /// challenge a manager whose scout has found the best young players.
    /// </summary>
    const float GreatYear = 1.5f;
    const float Rarity = 4;

    public static bool IsJunior(int playerId) => playerId is >= FirstJunior and <= LastJunior;

    /// <summary>The world time at which players must still be young enough: the start of the first round.</summary>
    public long AgeDeadlineOf(Cup cup) => world.CupRounds.StartOf(cup, 0);

    /// <summary>
    /// The players of a club's squad who are young enough for a cup, the best first. Players borrowed from other clubs
    /// are left out.
    /// </summary>
    public List<Cricketer> YoungstersOf(Club club, Cup cup)
    {
        long day = AgeDeadlineOf(cup);
        return
        [
            .. world
                .PlayersOf(club)
                .Where(player => player.Loan == null && PlayerCards.AgeInDays(player, day) <= MaxAgeInDays)
                .OrderByDescending(Ratings.SkillIndex),
        ];
    }

    /// <summary>
    /// The juniors who would play if the club had no young players. They are generated from a seed, so they stay the
    /// same throughout a cup without being stored.
    /// </summary>
    public List<Cricketer> JuniorsOf(Club club, Cup cup)
    {
        var dice = new Dice((ulong)cup.Id << 32 | (uint)club.Id);
        float quality = 1 + GreatYear * MathF.Pow(dice.NextSingle(), Rarity);
        float stars = RelativeStrength * quality * world.Pyramid.StarsOf(club);
        long day = AgeDeadlineOf(cup);
        var juniors = new List<Cricketer>();
        foreach (var (index, role) in Roles.Index())
        {
            int age = dice.Next(MinJuniorAge, MaxJuniorAge + 1);
            var junior = Squads.Create(dice, day, club.CountryId, (Role)role, stars, age);
            junior.Id = FirstJunior + club.Id * LineupRules.Eleven + index;
            junior.ClubId = club.Id;
            junior.ShirtNumber = index + 1;
            junior.Fitness = Cricketer.UsualFitness;
            juniors.Add(junior);
        }
        return juniors;
    }

    /// <summary>
    /// The team that plays for an entry. Computer managers enter all their young players. Juniors replace players who
    /// have left the club or are at the academy.
    /// </summary>
    public List<Cricketer> SideOf(CupEntry entry)
    {
        var club = world.Clubs[entry.ClubId];
        var cup = world.Cups[entry.CupId];
        var youngsters = world.IsHumanClub(club.Id) ? ChosenPlayersOf(entry) : YoungstersOf(club, cup);
        var available = youngsters.Where(player => player.StudiesUntil == 0);
        return [.. available.Concat(JuniorsOf(club, cup)).Take(LineupRules.Eleven)];
    }

    /// <summary>The players whom a human manager has entered, as far as they still belong to the club.</summary>
    List<Cricketer> ChosenPlayersOf(CupEntry entry) =>
        [
            .. entry
                .PlayerIds.Select(world.Cricketers.Find)
                .OfType<Cricketer>()
                .Where(player => player.ClubId == entry.ClubId),
        ];

    /// <summary>
    /// The IDs of the players whom a manager has entered in the current cup, or none once the club is out.
    /// </summary>
    public List<int> EnteredPlayerIdsOf(Club club) =>
        YouthCup.Current(world) is { IsOver: false } cup
        && world.CupRounds.EntryOf(cup, club) is { IsStillIn: true } entry
            ? entry.PlayerIds
            : [];

    /// <summary>
    /// Called when a manager sees the young players who could be entered. From then on, those who aren't in the squad
    /// count as deliberately left out.
    /// </summary>
    public void RememberLeftOut(CupEntry entry)
    {
        var youngsters = YoungstersOf(world.Clubs[entry.ClubId], world.Cups[entry.CupId]);
        var youngsterIds = youngsters.Select(player => player.Id);
        world.CupEntries.Edit(entry).LeftOutIds = [.. youngsterIds.Except(entry.PlayerIds)];
    }

    /// <summary>
    /// The best young player who is missing from the entry and is better than all juniors, for example because he has
    /// just joined the club. Null if there is none. Players whom the manager has deliberately left out don't count.
    /// </summary>
    public Cricketer? BestPlayerMissingIn(CupEntry entry)
    {
        if (entry.PlayerIds.Count == LineupRules.Eleven)
            return null;
        var club = world.Clubs[entry.ClubId];
        var cup = world.Cups[entry.CupId];
        var bestFirst = YoungstersOf(club, cup);
        var bestMissing = bestFirst.Find(player =>
            !entry.PlayerIds.Contains(player.Id) && !entry.LeftOutIds.Contains(player.Id)
        );
        if (bestMissing == null)
            return null;
        // every school has eleven juniors
        int bestJunior = JuniorsOf(club, cup).Max(Ratings.SkillIndex);
        return Ratings.SkillIndex(bestMissing) > bestJunior ? bestMissing : null;
    }

    /// <summary>
    /// Announces the cup once to each manager who had already passed the level that unlocks it when the cup was added
    /// to the game.
    /// </summary>
    public void PassDay()
    {
        var managers = world.Managers.Where(manager => !manager.IsComputer && YouthCup.IsKnownTo(manager));
        foreach (var manager in managers.ToList())
            world.Popups.IntroduceFeature(manager, PopupKind.YouthCup);
    }

    /// <summary>Returns the selected players without duplicates. Throws if this selection can't be entered.</summary>
    public List<int> ValidateSelection(Club club, Cup cup, List<int> playerIds)
    {
        var chosen = playerIds.Distinct().ToList();
        if (chosen.Count == 0)
            throw new Refusal("Please Select Players");
        if (chosen.Count > LineupRules.Eleven)
            throw new Refusal(
                $"Choose eleven at most. That's {Quantity.Of(chosen.Count - LineupRules.Eleven, "player")} too many."
            );
        var youngsterIds = YoungstersOf(club, cup).ConvertAll(player => player.Id);
        if (!chosen.TrueForAll(youngsterIds.Contains))
            throw new Refusal("Only our own players who are young enough can take part.");
        return chosen;
    }
}

sealed partial class World
{
    public YouthSquads YouthSquads => field ??= Component<YouthSquads>();
}
