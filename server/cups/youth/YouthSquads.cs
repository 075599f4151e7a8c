namespace Vantrel.Server;

/// <summary>
/// Who plays for a club in the <see cref="YouthCup"/>: youngsters of its squad and, since hardly any club has eleven of them, juniors of its school.
/// </summary>
sealed class YouthSquads(World world) : IDaily
{
    /// <summary>Those of the world tour have higher numbers.</summary>
    const int FirstJunior = Player.LastWithPage + 1, LastJunior = 899_999_999;

    const int OldestDays = 20 * Player.DaysAYear - 1, YoungestJunior = 15, OldestJunior = 18;

    /// <summary>What the juniors are good at. Whoever stands first plays longest, when youngsters take their places.</summary>
    const string Roles = "KWBWBWAWBWB";

    /// <summary>How good they are besides the players that their division asks for; that they are so young comes on top.</summary>
    const float PartOfAPlayer = .7f;

    /// <summary>
    /// By how much more than that in a school's greatest year. Great years are rare, but there are many schools: some always stand up to a manager whose
    /// scout has found the best youngsters.
    /// </summary>
    const float GreatYear = 1.5f, Rarity = 4;

    public static bool IsJunior(int playerId) => playerId is >= FirstJunior and <= LastJunior;

    /// <summary>On this day it counts how old somebody is.</summary>
    public long AgeCountsAt(Cup cup) => world.CupRounds.StartOf(cup, 0);

    /// <summary>Those of a club's squad who are young enough for a cup, the best first. Who is only lent plays for his own club.</summary>
    public List<Cricketer> YoungstersOf(Club club, Cup cup)
    {
        long day = AgeCountsAt(cup);
        return
        [
            .. world.PlayersOf(club).Where(player => player.Loan == null && PlayerCards.Age(player, day) <= OldestDays)
                .OrderByDescending(Ratings.SkillIndex),
        ];
    }

    /// <summary>Those who would play if the club had no youngsters. They are the same all through a cup, and nobody stores them.</summary>
    public List<Cricketer> JuniorsOf(Club club, Cup cup)
    {
        var dice = new Dice((ulong)cup.Id << 32 | (uint)club.Id);
        float stars = PartOfAPlayer * (1 + GreatYear * MathF.Pow(dice.Part(), Rarity)) * world.Pyramid.StarsOf(club);
        return [.. Roles.Select((role, i) =>
        {
            var junior = Squads.Create(dice, AgeCountsAt(cup), club.CountryId, (Role)role, stars, dice.Between(YoungestJunior, OldestJunior + 1));
            (junior.Id, junior.ClubId, junior.JerseyNumber) = (FirstJunior + club.Id * LineupRules.Eleven + i, club.Id, i + 1);
            junior.Fitness = Cricketer.UsualFitness;
            return junior;
        })];
    }

    /// <summary>Computers send all youngsters whom they have. Whoever has left the club or is at the academy is missing, and a junior plays for him.</summary>
    public List<Cricketer> SideOf(CupEntry entry)
    {
        var (club, cup) = (world.Clubs[entry.ClubId], world.Cups[entry.CupId]);
        var chosen = !world.IsManaged(club.Id) ? YoungstersOf(club, cup)
            : entry.PlayerIds.Select(world.Cricketers.Find).OfType<Cricketer>().Where(player => player.ClubId == club.Id);
        return [.. chosen.Where(player => player.StudiesUntil == 0).Concat(JuniorsOf(club, cup)).Take(LineupRules.Eleven)];
    }

    /// <summary>The ids of those whom a manager has sent into the cup that is on, while they are still in it.</summary>
    public List<int> PlayingFor(Club club) =>
        YouthCup.Current(world) is { IsOver: false } cup && world.CupRounds.EntryOf(cup, club) is { IsIn: true } entry ? entry.PlayerIds : [];

    /// <summary>
    /// Somebody who isn't entered, as he may have come since, and is better than all juniors; null: nobody is. Who has looked at his squad and left him out
    /// has his reasons.
    /// </summary>
    public Cricketer? MissingIn(CupEntry entry)
    {
        var (club, cup) = (world.Clubs[entry.ClubId], world.Cups[entry.CupId]);
        if (entry.PlayerIds.Count == LineupRules.Eleven) return null;
        var missing = YoungstersOf(club, cup).Find(player => !entry.PlayerIds.Contains(player.Id) && !entry.LeftOutIds.Contains(player.Id));
        return missing != null && Ratings.SkillIndex(missing) > JuniorsOf(club, cup).Max(Ratings.SkillIndex) ? missing : null;
    }

    /// <summary>Whoever had passed the level before there was this cup hears of it once.</summary>
    public void PassDay()
    {
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer && YouthCup.IsKnownTo(manager)).ToList())
            world.Popups.Open(manager, NewsKind.YouthCup);
    }

    /// <summary>What a manager has ticked, when it can be sent.</summary>
    public List<int> Check(Club club, Cup cup, List<int> playerIds)
    {
        var chosen = playerIds.Distinct().ToList();
        if (chosen.Count == 0) throw new Refusal("Please Select Players");
        if (chosen.Count > LineupRules.Eleven) throw new Refusal($"Eleven play: {Quantity.Of(chosen.Count - LineupRules.Eleven, "player")} too many.");
        var youngsters = YoungstersOf(club, cup).ConvertAll(player => player.Id);
        return chosen.TrueForAll(youngsters.Contains) ? chosen : throw new Refusal("Only players of our own who are young enough can take part.");
    }
}

sealed partial class World
{
    public YouthSquads YouthSquads => field ??= Part<YouthSquads>();
}
