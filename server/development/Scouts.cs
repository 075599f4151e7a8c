using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// Youth scouting. There are three ways to find a player: a jersey calls him, or the scout searches at home or abroad.
/// The player then waits for the manager's decision.
/// </summary>
sealed class Scouts(World world)
{
    public const int PriceOfWaiting = 2;

    const int SigningBonusDivisor = 4;
    const int SellingPriceDivisor = 5;
    const int MaxPricePerFan = 50;

    /// <summary>
    /// Recruits are better in a league that is stronger than usual for its division, but only up to this factor.
    /// </summary>
    const float MaxGrowth = 1.5f;

    /// <summary>
    /// The exponent for the random strength of recruits. The higher it is, the rarer are players who are much better
    /// than the minimum.
    /// </summary>
    const int LuckExponent = 3;

    /// <summary>
    /// The minimum experience of recruits. With it, two seasons at a club make them ready for their first trait.
    /// </summary>
    const int MinExperience = 1500;

    // the strength at which a player found without a jersey counts as rare or epic
    const float RareStrength = .55f;
    const float EpicStrength = .7f;

    public Recruit? WaitingRecruitOf(Manager manager) => world.RecruitsOf[manager.Id].FirstOrDefault();

    public void EnsureNobodyWaits(Manager manager)
    {
        if (WaitingRecruitOf(manager) != null)
            throw new Refusal("Another young player is still waiting for your answer.");
    }

    /// <summary>
    /// The urgent task for youth scouting: to give a recruit an answer, to use a scout who is idle abroad, or to use a
    /// good jersey. Null if there is nothing to do.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        if (!Reputations.HasUnlocked(manager, Feature.YouthScout))
            return null;
        if (WaitingRecruitOf(manager) != null)
            return CreateTask("A young player awaits your answer");
        if (world.ScoutTrips.IdleCountryOf(manager) is { } country)
            return CreateTask($"Your scout in {country} can look for a player", isAbroad: true);
        return ScoutJerseys.HasGoodJersey(manager.Scouting) ? CreateTask("Call a young player with a jersey") : null;
    }

    static DashboardTask CreateTask(string title, bool isAbroad = false) =>
        new()
        {
            Type = TaskKind.Scout,
            Title = title,
            FeatureLabel = "Scout",
            PageName = PageNames.Scout,
            PageArguments = PageArguments.Of(("show_world", isAbroad)),
        };

    /// <summary>
    /// The median strength of the players in the club's league, in stars. Only each player's best discipline counts.
    /// The strength of recruits is relative to this median.
    /// </summary>
    public float MedianStrengthOf(Club club)
    {
        float usual = world.Pyramid.StarsOf(club);
        if (world.Leagues.Find(club.LeagueId) is not { } league)
            return usual;
        var stars = league
            .Table.SelectMany(standing => world.Clubs[standing.ClubId].PlayerIds)
            .Select(id => Ratings.Best(world.Cricketers[id]))
            .Order()
            .ToList();
        return stars.Count == 0 ? usual : Math.Clamp(stars[stars.Count / 2], usual, MaxGrowth * usual);
    }

    /// <summary>Creates a young player of random strength, who then waits for the manager's answer.</summary>
    /// <param name="countryId">The country from which the player must come, or 0 for the manager's preferred country.
    /// Without one, he usually comes from the club's own country.</param>
    /// <param name="rarity">The rarity of the jersey that has called the player, or 0 if the scout has found
    /// him.</param>
    /// <param name="teach">Raises the skills that scout points guarantee.</param>
    public Recruit CreateRecruit(
        Manager manager,
        Prospect prospect,
        int countryId = 0,
        int rarity = 0,
        Action<Cricketer>? teach = null
    )
    {
        var club = world.Clubs[manager.ClubId];
        float luck = MathF.Pow(world.Dice.NextSingle(), LuckExponent);
        float strength = prospect.MinStrength + (prospect.MaxStrength - prospect.MinStrength) * luck;
        float stars = strength * MedianStrengthOf(club);
        var player = DrawWantedPlayer(manager, prospect, stars, countryId);
        player.Experience = Math.Max(player.Experience, MinExperience);
        teach?.Invoke(player);
        world.Cricketers.Add(player);
        return world.Recruits.Add(
            new()
            {
                ManagerId = manager.Id,
                PlayerId = player.Id,
                Rarity = rarity > 0 ? rarity : RarityOf(strength),
                IsFromTrip = rarity == 0,
            }
        );
    }

    /// <summary>Draws players until one fits the manager's wishes.</summary>
    /// <param name="countryId">The country from which the player must come, or 0 for the manager's preferred
    /// country.</param>
    Cricketer DrawWantedPlayer(Manager manager, Prospect prospect, float stars, int countryId)
    {
        var wishes = CanSetWishes(manager) ? manager.Scouting.Wishes : new();
        int preferredCountryId = wishes.CountryId > 0 ? wishes.CountryId : world.Clubs[manager.ClubId].CountryId;
        int homeId = countryId > 0 ? countryId : preferredCountryId;
        Cricketer player;
        do
        {
            int age = world.Dice.Next(prospect.MinAge, prospect.MaxAge + 1);
            player = world.Squads.CreateYouth(homeId, stars, age);
        } while (!IsWanted(player));
        return player;

        bool IsWanted(Cricketer candidate)
        {
            bool fitsHome = countryId > 0 ? candidate.CountryId == countryId : wishes.FitHome(candidate);
            return fitsHome && wishes.FitStyle(candidate);
        }
    }

    /// <summary>The rarity of a player found without a jersey.</summary>
    static int RarityOf(float strength) =>
        strength switch
        {
            < RareStrength => ScoutRarity.Common,
            < EpicStrength => ScoutRarity.Rare,
            _ => ScoutRarity.Epic,
        };

    int WorthOf(Recruit recruit) => Ratings.Worth(world.Cricketers[recruit.PlayerId], world.Now);

    static int RoundToHundreds(int money) => money / 100 * 100;

    /// <summary>The money that the club pays a recruit for signing.</summary>
    public int SigningBonusOf(Recruit recruit) => RoundToHundreds(WorthOf(recruit) / SigningBonusDivisor);

    /// <summary>
    /// The Glintcoins that a recruit wants on top of the signing bonus. Only players who were found abroad to match the
    /// manager's preferences want any, and only once they have been kept waiting.
    /// </summary>
    public int GlintcoinsFor(Recruit recruit) =>
        recruit.GlintcoinsFrom > 0 && recruit.GlintcoinsFrom <= world.Now ? PriceOfWaiting : 0;

    /// <summary>
    /// The price that other clubs pay for a recruit whom a jersey has called. Capped so that no club can live off
    /// selling recruits.
    /// </summary>
    public int PriceOf(Recruit recruit)
    {
        var club = world.Clubs[world.Managers[recruit.ManagerId].ClubId];
        int maxPrice = MaxPricePerFan * club.Fans;
        return RoundToHundreds(Math.Min(WorthOf(recruit) / SellingPriceDivisor, maxPrice));
    }

    public Cricketer Sign(Manager manager, int id)
    {
        var recruit = Find(manager, id);
        var club = world.Clubs[manager.ClubId];
        world.SquadSizes.EnsureNotFull(club);
        var player = world.Cricketers[recruit.PlayerId];
        int bonus = SigningBonusOf(recruit);
        // if the club can't pay the bonus, the manager gets the Glintcoins back: a refusal undoes the whole operation
        int glintcoins = GlintcoinsFor(recruit);
        if (glintcoins > 0)
            world.Bank.ChargeGlintcoins(manager, glintcoins, $"{player.Name} had to wait");
        world.Bank.Charge(club, bonus, MoneyKind.Scouting, $"{player.Name} signed");

        world.Squads.Transfer(player, null, club);
        world.MarketPrices.RecordPurchase(player, bonus);
        world.Recruits.Remove(recruit);
        return player;
    }

    public void Sell(Manager manager, int id)
    {
        var recruit = Find(manager, id);
        if (recruit.IsFromTrip)
            throw new Refusal("Nobody will buy him. Sign him, or send him home.");
        world.Bank.Pay(
            world.Clubs[manager.ClubId],
            PriceOf(recruit),
            MoneyKind.Others,
            $"Sold {world.Cricketers[recruit.PlayerId].Name}, called by a jersey"
        );
        RemoveRecruit(recruit);
    }

    public void SendHome(Manager manager, int id) => RemoveRecruit(Find(manager, id));

    void RemoveRecruit(Recruit recruit)
    {
        world.Cricketers.Remove(world.Cricketers[recruit.PlayerId]);
        world.Recruits.Remove(recruit);
    }

    Recruit Find(Manager manager, int id) =>
        world.RecruitsOf[manager.Id].Find(recruit => recruit.Id == id)
        ?? throw new Refusal("He isn't waiting any more.");

    /// <summary>Whether the manager can choose whom the scout looks for. Only members can.</summary>
    public bool CanSetWishes(Manager manager) => world.IsMember(manager);

    public void SetWishes(Manager manager, ScoutWishes wishes)
    {
        if (!CanSetWishes(manager))
            throw new Refusal("Only members can choose who the scout looks for.");
        if (wishes.CountryId != 0 && Places.FindRegion(wishes.CountryId, wishes.RegionId) == null)
            throw new Refusal("Please select a country First");
        world.Managers.Edit(manager).Scouting.Wishes = wishes;
    }
}

/// <summary>
/// The range of players that a jersey or a search can find. Their strength is a fraction of the median in the club's
/// league.
/// </summary>
/// <param name="MinAge">The lowest age. Both ages are in days.</param>
readonly record struct Prospect(int MinAge, int MaxAge, float MinStrength, float MaxStrength);

/// <summary>A young player who is waiting for a manager's answer.</summary>
sealed class Recruit : Entity
{
    public int ManagerId,
        PlayerId,
        Rarity;

    /// <summary>Whether the scout found the player on his own search rather than through a jersey.</summary>
    public bool IsFromTrip;

    /// <summary>The world time from which signing the player also costs Glintcoins, or 0 if it never does.</summary>
    [JsonPropertyName("DearFrom")]
    public long GlintcoinsFrom;
}

sealed partial class World
{
    public Table<Recruit> Recruits => field ??= Table<Recruit>();
    public Index<int, Recruit> RecruitsOf => field ??= Recruits.IndexBy(recruit => recruit.ManagerId);
    public Scouts Scouts => field ??= Component<Scouts>();
}
