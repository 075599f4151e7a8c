/*
 * Answers a manager's requests about youth scouting. The constructor ties each address to a
 * handler, which passes the game decision to World.Scouts, World.ScoutTrips or World.ScoutJerseys.
 * Page and Abroad start from a page made by ScoutTrips, then add the stored wishes, the choices
 * and any waiting recruit. Write describes a recruit in the same way whether he was just found or
 * is still waiting.
 */
namespace Vantrel.Server;

/// <summary>The page of the youth scout.</summary>
sealed class ScoutArea : Area
{
    /// <summary>
    /// These lists go out with the pages and also decide which values Chosen accepts. Requests
    /// share them, so code that fills a page must not change them.
    /// </summary>
    static readonly List<LabelValue>
        plays =
        [
            Option("Anybody", ScoutWishes.Any), Option("Batsman", ScoutWishes.Batsman), Option("Bowler", ScoutWishes.Bowler),
            Option("Keeper", ScoutWishes.Keeper),
        ],
        bats = [Option("Any batsman", ScoutWishes.Any), Option("Left-hander", ScoutWishes.LeftHand), Option("Right-hander", ScoutWishes.RightHand)],
        bowls = [Option("Any bowler", ScoutWishes.Any), Option("Seam", ScoutWishes.Seam), Option("Spin", ScoutWishes.Spin)];

    /// <summary>The countries from which players can come, each with the regions that the scout can tell apart.</summary>
    static readonly List<Country> homes =
    [
        .. Places.All.Select(country => new Country
        {
            Id = country.Id, Name = country.Name, Regions = Places.Regions.FindAll(region => region.CountryId == country.Id),
        }),
    ];

    public ScoutArea(World world) : base(world)
    {
        On(ApiHelper.YouthScoutPageUrl).Answer(Page);
        On(ApiHelper.ScoutPlayerPageUrl).Answer(Abroad);
        // A level above 0 wins over a country: level 2 with country 5 uses a jersey and ignores
        // the country. With both at 0, the scout looks by points. The initializers run in order,
        // so ShowPoints reads the points after the search.
        On(ApiHelper.PullScoutPlayerUrl).Answer((manager, level, countryId) => new()
        {
            NewRecruit = Write(level > 0 ? World.ScoutJerseys.Call(manager, level) : countryId > 0 ? World.ScoutTrips.LookAround(manager, countryId)
                : World.ScoutTrips.LookByPoints(manager)),
            SkillPointsData = World.ScoutTrips.ShowPoints(manager),
        });
        On(ApiHelper.CollectSkillPointsUrl).Answer(Collect);
        On(ApiHelper.ScoutCoolDownBypass).Answer((Manager manager) => Do(() => World.ScoutTrips.Wake(manager)));
        On(ApiHelper.SendScoutAbroadUrl).Answer((manager, countryId) => Do(() => World.ScoutTrips.Travel(manager, countryId)));
        On(ApiHelper.SignYouthPlayerUrl).Answer((manager, id) => new() { PlayerId = World.Scouts.Sign(manager, id).Id });
        On(ApiHelper.RejectYouthPlayerUrl).Answer((manager, id) =>
        {
            World.Scouts.SendHome(manager, id);
            return new();
        });
        On(ApiHelper.SellThePlayerBackToTheSystem).Answer((manager, id) =>
        {
            World.Scouts.Sell(manager, id);
            return new();
        });
        On(ApiHelper.SaveScoutPreferencesUrl).Answer((manager, plays, bowls, bats, countryId, regionId) =>
        {
            // preferences that are left out keep their values
            var known = manager.Scouting.Wishes;
            // Country and region change as a pair. Country 3 with region 0 stores (3, 0) and drops
            // the old region, while country 0 with region 12 keeps the known pair and ignores the
            // 12.
            var (country, region) = countryId > 0 ? (countryId, regionId) : (known.CountryId, known.RegionId);
            // The lambda's parameters hide the static lists of the same names, hence the ScoutArea
            // prefix.
            World.Scouts.Wish(manager, new()
            {
                CountryId = country, RegionId = region, Plays = Chosen(ScoutArea.plays, plays, known.Plays), Bats = Chosen(ScoutArea.bats, bats, known.Bats),
                Bowls = Chosen(ScoutArea.bowls, bowls, known.Bowls),
            });
            return new() { Message = "Your scout knows whom to look for." };
        });
    }

    YouthScoutPage Collect(Manager manager)
    {
        // This must come before Page, which would otherwise still show the points as uncollected.
        World.ScoutTrips.Collect(manager);
        return Page(manager);
    }

    YouthScoutPage Page(Manager manager)
    {
        World.Popups.Find(manager, NewsKind.YouthScout);
        var (page, jerseys, wishes) = (World.ScoutTrips.Show(manager), World.ScoutJerseys.Show(manager), manager.Scouting.Wishes);
        (page.JerseysData, page.ScoutPlayersData) = (jerseys.JerseysData, jerseys.ScoutPlayersData);
        var data = page.YouthScoutData;
        (data.CanSelectRegionAndPreferences, data.WaitingRecruitedPlayers) = (World.Scouts.MayWish(manager), Waiting(manager));
        data.YouthScoutCountriesAndCorrespondingRegionsData = homes;
        (data.YouthPreferencePlayerTypeOptions, data.YouthPreferenceBattingStyleOptions, data.YouthPreferenceBowlingStyleOptions) = (plays, bats, bowls);
        (data.YouthPreferencePlayerTypeValue, data.YouthPreferenceBattingStyleValue, data.YouthPreferenceBowlingStyleValue) =
            (wishes.Plays, wishes.Bats, wishes.Bowls);
        // If no country matches the wish, no details are set here. A new object holds the single
        // wished region, because trimming home.Regions would change the shared list for later
        // requests.
        if (homes.Find(country => country.Id == wishes.CountryId) is { } home)
            data.SelectedYouthPreferenceCountryAndRegionDetails =
                new() { Id = home.Id, Name = home.Name, Regions = home.Regions.FindAll(region => region.Id == wishes.RegionId) };
        return page;
    }

    ScoutPage Abroad(Manager manager)
    {
        var (page, wishes) = (World.ScoutTrips.ShowWorld(manager), manager.Scouting.Wishes);
        page.YouthScout.WaitingRecruitedPlayers = Waiting(manager);
        (page.YouthPreferencePlayerTypeOptions, page.YouthPreferenceBattingStyleOptions, page.YouthPreferenceBowlingStyleOptions) = (plays, bats, bowls);
        (page.YouthPreferencePlayerTypeValue, page.YouthPreferenceBattingStyleValue, page.YouthPreferenceBowlingStyleValue) =
            (wishes.Plays, wishes.Bats, wishes.Bowls);
        return page;
    }

    /// <summary>
    /// A value that matches no option keeps the known one. Any is itself an option, so sending it
    /// clears a preference.
    /// </summary>
    static string Chosen(List<LabelValue> options, string value, string known) => options.Exists(option => option.Value == value) ? value : known;

    static LabelValue Option(string label, string value) => new() { Label = label, Value = value };

    /// <summary>
    /// At most one recruit waits, so the list has one entry or none.
    /// </summary>
    List<YouthScoutPlayer> Waiting(Manager manager) => World.Scouts.Waiting(manager) is { } recruit ? [Write(recruit)] : [];

    YouthScoutPlayer Write(Recruit recruit)
    {
        var card = World.CardOf(World.Cricketers[recruit.PlayerId]);
        // A recruit from a trip can't be sold back, so his price is 0, in line with CanBeSold
        // below.
        card.RecommendedPrice = recruit.IsFromTrip ? 0 : World.Scouts.PriceOf(recruit);
        int bonus = World.Scouts.BonusOf(recruit);
        int glintcoins = World.Scouts.GlintcoinsFor(recruit);
        // A charge that is due now is named first. Otherwise, DearFrom above 0 announces a later
        // one, and 0 adds nothing to the sentence.
        string more = glintcoins > 0 ? $" and {glintcoins} Glintcoins, for he had to wait"
            : recruit.DearFrom > 0 ? $", later for {Scouts.PriceOfWaiting} Glintcoins more" : "";
        // Ages are in days, so a player of exactly 21 years already gets the sentence about his
        // region.
        string hope = card.Age < 21 * Player.DaysAYear ? "learns fast at his age: train him!" : $"is from {card.Region}.";
        return new()
        {
            Id = recruit.Id, Player = card, ScoutLevel = recruit.Rarity, SigningBonus = bonus, Glintcoins = glintcoins, CanBeSold = !recruit.IsFromTrip,
            WhyNoRoom = World.SquadSizes.WhyNoRoom(ClubOf(World.Managers[recruit.ManagerId])),
            AssistantManagerAdvise = $"{card.Name} {hope} He comes to us for a bonus of {Format.Number(bonus)}{more}.",
        };
    }
}
