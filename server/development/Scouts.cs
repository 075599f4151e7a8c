namespace Vantrel.Server;

/// <summary>
/// Youth scouting. There is one scout, and three ways in which he finds somebody: a jersey calls a player out, he looks for one by the points
/// that he has for single skills, or he looks around in the country where he is. Whoever is found waits until the manager has decided.
/// </summary>
sealed class Scouts(World world)
{
    public const int PriceOfWaiting = 2;

    const int PartForSigning = 4, PartForSelling = 5, MostForAFan = 50;

    /// <summary>By how much leagues may outgrow what their division asks for, until the scout finds nobody better.</summary>
    const float MostGrowth = 1.5f;

    /// <summary>The higher, the seldomer somebody is much better than the least.</summary>
    const int Luck = 3;

    /// <summary>What young players have played before somebody finds them: after two seasons with a club they are ready for their first trait.</summary>
    const int Experience = 1500;

    // who was found without a jersey is as rare as he is good
    const float Rare = .55f, Epic = .7f;

    public Recruit? Waiting(Manager manager) => world.RecruitsOf[manager.Id].FirstOrDefault();

    public void RefuseWhileSomebodyWaits(Manager manager)
    {
        if (Waiting(manager) != null) throw new Refusal("Somebody is waiting for your answer already.");
    }

    /// <summary>Somebody waits, the scout is paid for a stay abroad and does nothing, or a jersey could call somebody good.</summary>
    public DashboardUrgentTask? TaskOf(Manager manager)
    {
        bool waits = Waiting(manager) != null;
        string? idle = waits ? null : world.ScoutTrips.IdleIn(manager);
        string? title = !Reputations.Opens(manager, Feature.YouthScout) ? null
            : waits ? "A young player waits for your answer"
            : idle != null ? $"Your scout in {idle} can look for a player"
            : ScoutJerseys.HasGoodOne(manager.Scouting) ? "Call a young player with a jersey" : null;
        return title == null ? null : new()
        {
            Type = TaskKind.Scout, Title = title, RedDotElementLabel = "Scout", PrefabPath = PageNames.Scout,
            BundleData = BundleData.Of(("show_world", idle != null)),
        };
    }

    /// <summary>What the players of a club's league have in the middle in what they do best: recruits are measured by it.</summary>
    public float FigureOf(Club club)
    {
        float usual = world.Pyramid.StarsOf(club);
        if (world.Leagues.Find(club.LeagueId) is not { } league) return usual;
        var stars = league.Table.SelectMany(standing => world.Clubs[standing.ClubId].PlayerIds).Select(id => Ratings.Best(world.Cricketers[id])).Order()
            .ToList();
        return stars.Count == 0 ? usual : Math.Clamp(stars[stars.Count / 2], usual, MostGrowth * usual);
    }

    /// <summary>Makes up a player of whom luck decides how good he is.</summary>
    /// <param name="countryId">Where he comes from for sure; 0: where the manager wishes, or mostly from home.</param>
    /// <param name="rarity">Of the jersey that has called him; 0: there was none.</param>
    /// <param name="teach">What the scout makes sure of.</param>
    public Recruit Find(Manager manager, Prospect prospect, int countryId = 0, int rarity = 0, Action<Cricketer>? teach = null)
    {
        var (club, wishes) = (world.Clubs[manager.ClubId], MayWish(manager) ? manager.Scouting.Wishes : new());
        float share = prospect.Least + (prospect.Most - prospect.Least) * MathF.Pow(world.Dice.Part(), Luck), stars = share * FigureOf(club);
        int from = countryId > 0 ? countryId : wishes.CountryId > 0 ? wishes.CountryId : club.CountryId;
        Cricketer player;
        do player = world.Squads.CreateYouth(from, stars, world.Dice.Between(prospect.Youngest, prospect.Oldest + 1));
        while (!wishes.FitStyle(player) || !(countryId > 0 ? player.CountryId == countryId : wishes.FitHome(player)));
        player.Experience = Math.Max(player.Experience, Experience);
        teach?.Invoke(player);
        world.Cricketers.Add(player);
        return world.Recruits.Add(new()
        {
            ManagerId = manager.Id, PlayerId = player.Id, Rarity = rarity > 0 ? rarity : share < Rare ? 1 : share < Epic ? 2 : 3, IsFromTrip = rarity == 0,
        });
    }

    /// <summary>What the club pays to a recruit who signs.</summary>
    public int BonusOf(Recruit recruit) => Ratings.Worth(world.Cricketers[recruit.PlayerId], world.Now) / PartForSigning / 100 * 100;

    /// <summary>What he wants beside it, having been looked for by a manager who then lets him wait.</summary>
    public int GlintcoinsFor(Recruit recruit) => recruit.DearFrom > 0 && recruit.DearFrom <= world.Now ? PriceOfWaiting : 0;

    /// <summary>What others pay for a recruit whom a jersey has called. No club lives on that.</summary>
    public int PriceOf(Recruit recruit) =>
        Math.Min(Ratings.Worth(world.Cricketers[recruit.PlayerId], world.Now) / PartForSelling,
            MostForAFan * world.Clubs[world.Managers[recruit.ManagerId].ClubId].Fans) / 100 * 100;

    public Cricketer Sign(Manager manager, int id)
    {
        var (recruit, club) = (Find(manager, id), world.Clubs[manager.ClubId]);
        world.SquadSizes.NeedRoom(club);
        var player = world.Cricketers[recruit.PlayerId];
        if (GlintcoinsFor(recruit) is > 0 and var glintcoins) world.Bank.ChargeGlintcoins(manager, glintcoins, $"{player.Name} had to wait");
        int bonus = BonusOf(recruit);
        world.Bank.Charge(club, bonus, MoneyKind.Scouting, $"{player.Name} signed");
        world.Squads.Transfer(player, null, club);
        world.MarketPrices.Note(player, bonus);
        world.Recruits.Remove(recruit);
        return player;
    }

    public void Sell(Manager manager, int id)
    {
        var recruit = Find(manager, id);
        if (recruit.IsFromTrip) throw new Refusal("Nobody pays for him. Sign him, or send him home.");
        world.Bank.Pay(world.Clubs[manager.ClubId], PriceOf(recruit), MoneyKind.Others, $"{world.Cricketers[recruit.PlayerId].Name}, found by our scout, sold");
        Forget(recruit);
    }

    public void SendHome(Manager manager, int id) => Forget(Find(manager, id));

    void Forget(Recruit recruit)
    {
        world.Cricketers.Remove(world.Cricketers[recruit.PlayerId]);
        world.Recruits.Remove(recruit);
    }

    Recruit Find(Manager manager, int id) => world.RecruitsOf[manager.Id].Find(recruit => recruit.Id == id) ?? throw new Refusal("He isn't waiting any more.");

    /// <summary>Members say whom the scout looks for.</summary>
    public bool MayWish(Manager manager) => world.IsMember(manager);

    public void Wish(Manager manager, ScoutWishes wishes)
    {
        if (!MayWish(manager)) throw new Refusal("Members can choose whom the scout looks for.");
        if (wishes.CountryId != 0 && Places.Region(wishes.CountryId, wishes.RegionId) == null) throw new Refusal("Please select a country First");
        world.Managers.Change(manager).Scouting.Wishes = wishes;
    }
}

/// <summary>Who can be found in one way. How good he is, is a part of what his league can do.</summary>
/// <param name="Youngest">In days, as is the oldest.</param>
readonly record struct Prospect(int Youngest, int Oldest, float Least, float Most);

/// <summary>A young player who waits for a manager's answer.</summary>
sealed class Recruit : Entity
{
    public int ManagerId, PlayerId, Rarity;

    /// <summary>The scout has found him, no jersey has called him.</summary>
    public bool IsFromTrip;

    /// <summary>From when on he costs Glintcoins, on the world's clock; 0: he never does.</summary>
    public long DearFrom;
}

sealed partial class World
{
    public Table<Recruit> Recruits => field ??= Table<Recruit>();
    public Index<int, Recruit> RecruitsOf => field ??= Recruits.By(recruit => recruit.ManagerId);
    public Scouts Scouts => field ??= Part<Scouts>();
}
