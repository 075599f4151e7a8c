namespace Vantrel.Server;

/// <summary>
/// Youth scouting. A shirt calls a young player out: the rarer it is, the younger and better he is. The talent that the manager has
/// gathered makes him better still, and so do the points from power-ups. He waits until he is signed or sold.
/// </summary>
sealed class Scouts(World world)
{
    /// <param name="Youngest">In days, as is the oldest.</param>
    /// <param name="Stars">A part of what his club's division asks for.</param>
    readonly record struct Age(int Youngest, int Oldest, float Stars);

    const int Year = Player.DaysAYear, SkillOfAPoint = 100, PartForSigning = 20;
    const float MoreByStep = .05f;

    /// <summary>The talent that brings each further star.</summary>
    static readonly int[] steps = [10, 40, 100, 200, 350, 600, ScoutBook.MostTalent];

    /// <summary>Common, rare and epic.</summary>
    static readonly Age[] ages = [new(19 * Year, 20 * Year, .5f), new(17 * Year + Year / 2, 18 * Year, .65f), new(16 * Year, 16 * Year + 40, .8f)];

    static int StepsOf(int talent) => steps.Count(step => step <= talent);

    public Recruit? Waiting(Manager manager) => world.RecruitsOf[manager.Id].FirstOrDefault();

    /// <summary>Null: the scout can look for somebody.</summary>
    string? WhyNot(Manager manager, int rarity) =>
        Waiting(manager) != null ? "Somebody is waiting for your answer already."
        : manager.Scouting.Of(rarity).Shirts == 0 ? $"You need at least one {ScoutBook.NameOf(rarity)} Jersey. Rewards of the day and free kits bring parts of them."
        : null;

    public bool CanSearch(Manager manager) => Rarities.Any(rarity => WhyNot(manager, rarity) == null);

    public Recruit Send(Manager manager, int rarity)
    {
        if (WhyNot(manager, rarity) is { } reason) throw new Refusal(reason);
        var gains = world.Managers.Change(manager).Scouting.Of(rarity);
        var (club, age) = (world.Clubs[manager.ClubId], ages[rarity - 1]);
        var wishes = MayWish(manager) ? manager.Scouting.Wishes : new();
        float stars = world.Pyramid.StarsOf(club) * (age.Stars + MoreByStep * StepsOf(gains.Talent));
        Cricketer player;
        do player = world.Squads.CreateYouth(wishes.CountryId > 0 ? wishes.CountryId : club.CountryId, stars, world.Dice.Between(age.Youngest, age.Oldest + 1));
        while (!wishes.Fit(player));
        Teach(player, manager.Scouting.Points);
        (gains.Shirts, gains.Talent, manager.Scouting.Points) = (gains.Shirts - 1, 0, new());
        world.Cricketers.Add(player);
        return world.Recruits.Add(new() { ManagerId = manager.Id, PlayerId = player.Id, Rarity = rarity, Price = Ratings.Worth(player, world.Now) });
    }

    static void Teach(Cricketer player, GachaSkillPointRewards points)
    {
        foreach (var (skill, found) in new[]
        {
            (Skill.Keeping, points.WicketKeeper), (Skill.Fielding, points.Fielding), (Skill.BattingSeam, points.BattingSeam), (Skill.BattingSpin, points.BattingSpin),
            (Skill.BowlingMain, points.BowlingMain), (Skill.BowlingVariation, points.BowlingVariation),
        })
            skill.Set(player, Math.Min(SkillPoints.Most, skill.Of(player) + SkillOfAPoint * found));
    }

    /// <summary>What the club pays to a recruit who signs.</summary>
    public static int BonusOf(Recruit recruit) => recruit.Price / PartForSigning / 100 * 100;

    public Cricketer Sign(Manager manager, int id)
    {
        var (recruit, club) = (Find(manager, id), world.Clubs[manager.ClubId]);
        if (club.PlayerIds.Count >= Market.MostPlayers) throw new Refusal($"Your squad is full: {Market.MostPlayers} players.");
        var player = world.Cricketers[recruit.PlayerId];
        world.Bank.Charge(club, BonusOf(recruit), Bank.Scouting, $"{player.Name} signed");
        world.Squads.Transfer(player, null, club);
        world.Recruits.Remove(recruit);
        return player;
    }

    public void Sell(Manager manager, int id)
    {
        var recruit = Find(manager, id);
        var player = world.Cricketers[recruit.PlayerId];
        world.Bank.Pay(world.Clubs[manager.ClubId], recruit.Price, Bank.Others, $"{player.Name}, found by our scout, sold");
        world.Cricketers.Remove(player);
        world.Recruits.Remove(recruit);
    }

    Recruit Find(Manager manager, int id) => world.RecruitsOf[manager.Id].Find(recruit => recruit.Id == id) ?? throw new Refusal("He isn't waiting any more.");

    /// <summary>Members say whom the scout looks for.</summary>
    public bool MayWish(Manager manager) => manager.MemberUntil > world.Clock.Unix;

    public void Wish(Manager manager, ScoutWishes wishes)
    {
        if (!MayWish(manager)) throw new Refusal("Members can choose whom the scout looks for.");
        if (Places.Region(wishes.CountryId, wishes.RegionId) == null) throw new Refusal("Please select a country First");
        world.Managers.Change(manager).Scouting.Wishes = wishes;
    }

    /// <summary>The shirts and the talent that the manager has.</summary>
    public ScoutPageData Show(Manager manager) => new()
    {
        JerseysData = [.. Rarities.Select(rarity => new JerseyData
        {
            JerseyName = ScoutBook.NameOf(rarity), JerseyLevel = rarity, JerseysCount = manager.Scouting.Of(rarity).Shirts,
            JerseysPoints = manager.Scouting.Of(rarity).ShirtPoints, JerseysMaxPoints = ScoutBook.PointsOfAShirt,
        })],
        ScoutPlayersData = [.. Rarities.Select(rarity => Show(rarity, manager.Scouting.Of(rarity).Talent, WhyNot(manager, rarity)))],
    };

    static IEnumerable<int> Rarities => Enumerable.Range(1, ScoutBook.Rarities);

    static ScoutPlayersData Show(int rarity, int talent, string? whyNot) => new()
    {
        ScoutLevelName = ScoutBook.NameOf(rarity).ToUpperInvariant(), Level = rarity, ScoutPoints = talent, MaxScoutPoints = ScoutBook.MostTalent,
        FillPercentage = (float)talent / ScoutBook.MostTalent, Stars = StepsOf(talent), MaxStars = steps.Length, PointsToBeShownOverStarsAsTooltip = [.. steps],
        AgeToBeDisplayed = $"{Written(ages[rarity - 1].Youngest)} – {Written(ages[rarity - 1].Oldest)}", CanScout = whyNot == null, ReasonForUnableToScout = whyNot ?? "",
    };

    static string Written(int days) => days % Year == 0 ? $"{days / Year}y" : $"{days / Year}y {days % Year}d";
}

/// <summary>A young player who waits for a manager's answer.</summary>
sealed class Recruit : Entity
{
    public int ManagerId, PlayerId, Rarity;

    /// <summary>What he is sold for.</summary>
    public int Price;
}

sealed partial class World
{
    public Table<Recruit> Recruits => field ??= Table<Recruit>();
    public Index<int, Recruit> RecruitsOf => field ??= Recruits.By(recruit => recruit.ManagerId);
    public Scouts Scouts => field ??= Part<Scouts>();
}
