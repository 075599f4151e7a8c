namespace Vantrel.Server;

sealed class ScoutEndpoints : Endpoints
{
    static readonly List<LabelledText> plays =
    [
        Option("Anybody", ScoutWishes.Any),
        Option("Batsman", ScoutWishes.Batsman),
        Option("Bowler", ScoutWishes.Bowler),
        Option("Keeper", ScoutWishes.Keeper),
    ];
    static readonly List<LabelledText> bats =
    [
        Option("Any batsman", ScoutWishes.Any),
        Option("Left-hander", ScoutWishes.LeftHand),
        Option("Right-hander", ScoutWishes.RightHand),
    ];
    static readonly List<LabelledText> bowls =
    [
        Option("Any bowler", ScoutWishes.Any),
        Option("Seam", ScoutWishes.Seam),
        Option("Spin", ScoutWishes.Spin),
    ];

    /// <summary>The countries from which players can come, each with the regions that managers can choose.</summary>
    static readonly List<Country> homes =
    [
        .. Places.AllCountries.Select(country => new Country
        {
            Id = country.Id,
            Name = country.Name,
            Regions = Places.Regions.FindAll(region => region.CountryId == country.Id),
        }),
    ];

    public ScoutEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetScoutingAtHome).To(Page);
        Map(ApiHelper.GetScoutingAbroad).To(ShowWorld);
        Map(ApiHelper.RecruitYouthPlayer)
            .To(
                (manager, level, countryId) =>
                    new()
                    {
                        NewRecruit = CreateCard(
                            level > 0 ? World.ScoutJerseys.Call(manager, level)
                            : countryId > 0 ? World.ScoutTrips.SearchAbroad(manager, countryId)
                            : World.ScoutTrips.SearchAtHome(manager)
                        ),
                        Skills = World.ScoutTrips.ShowPoints(manager),
                    }
            );
        Map(ApiHelper.CollectScoutPoints).To(Collect);
        Map(ApiHelper.EndScoutRest).To((Manager manager) => RespondAfter(() => World.ScoutTrips.EndRest(manager)));
        Map(ApiHelper.SendScoutAbroad)
            .To((manager, countryId) => RespondAfter(() => World.ScoutTrips.Travel(manager, countryId)));
        Map(ApiHelper.SignYouthPlayer).To((manager, id) => new() { PlayerId = World.Scouts.Sign(manager, id).Id });
        Map(ApiHelper.RejectYouthPlayer)
            .To(
                (manager, id) =>
                {
                    World.Scouts.SendHome(manager, id);
                    return new();
                }
            );
        Map(ApiHelper.SellYouthPlayer)
            .To(
                (manager, id) =>
                {
                    World.Scouts.Sell(manager, id);
                    return new();
                }
            );
        Map(ApiHelper.SaveScoutPreferences)
            .To(
                (manager, plays, bowls, bats, countryId, regionId) =>
                {
                    // preferences that are left out keep their values
                    var current = manager.Scouting.Wishes;
                    var (country, region) =
                        countryId > 0 ? (countryId, regionId) : (current.CountryId, current.RegionId);
                    World.Scouts.SetWishes(
                        manager,
                        new()
                        {
                            CountryId = country,
                            RegionId = region,
                            Plays = ParseChoice(ScoutEndpoints.plays, plays, current.Plays),
                            Bats = ParseChoice(ScoutEndpoints.bats, bats, current.Bats),
                            Bowls = ParseChoice(ScoutEndpoints.bowls, bowls, current.Bowls),
                        }
                    );
                    return new() { Message = "Your scout knows who to look for." };
                }
            );
    }

    YouthScoutPage Collect(Manager manager)
    {
        World.ScoutTrips.Collect(manager);
        return Page(manager);
    }

    YouthScoutPage Page(Manager manager)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.YouthScout);
        var page = World.ScoutTrips.Show(manager);
        var jerseys = World.ScoutJerseys.Show(manager);
        var wishes = manager.Scouting.Wishes;
        page.Jerseys = jerseys.Jerseys;
        page.Talents = jerseys.Talents;
        var data = page.Scout;
        data.CanSelectRegionAndPreferences = World.Scouts.CanSetWishes(manager);
        data.WaitingRecruits = Waiting(manager);
        data.CountryOptions = homes;
        data.RoleOptions = plays;
        data.BattingStyleOptions = bats;
        data.BowlingStyleOptions = bowls;
        data.PreferredRole = wishes.Plays;
        data.PreferredBattingStyle = wishes.Bats;
        data.PreferredBowlingStyle = wishes.Bowls;
        if (homes.Find(country => country.Id == wishes.CountryId) is { } home)
            data.PreferredCountry = new()
            {
                Id = home.Id,
                Name = home.Name,
                Regions = home.Regions.FindAll(region => region.Id == wishes.RegionId),
            };
        return page;
    }

    ScoutMapPage ShowWorld(Manager manager)
    {
        var page = World.ScoutTrips.ShowWorld(manager);
        var wishes = manager.Scouting.Wishes;
        page.Scout.WaitingRecruits = Waiting(manager);
        page.RoleOptions = plays;
        page.BattingStyleOptions = bats;
        page.BowlingStyleOptions = bowls;
        page.PreferredRole = wishes.Plays;
        page.PreferredBattingStyle = wishes.Bats;
        page.PreferredBowlingStyle = wishes.Bowls;
        return page;
    }

    static string ParseChoice(List<LabelledText> options, string value, string current) =>
        options.Exists(option => option.Value == value) ? value : current;

    static LabelledText Option(string label, string value) => new() { Label = label, Value = value };

    List<ScoutedRecruit> Waiting(Manager manager) =>
        World.Scouts.WaitingRecruitOf(manager) is { } recruit ? [CreateCard(recruit)] : [];

    ScoutedRecruit CreateCard(Recruit recruit)
    {
        var card = World.CardOf(World.Cricketers[recruit.PlayerId]);
        card.RecommendedPrice = recruit.IsFromTrip ? 0 : World.Scouts.PriceOf(recruit);
        int bonus = World.Scouts.SigningBonusOf(recruit);
        int glintcoins = World.Scouts.GlintcoinsFor(recruit);
        string more =
            glintcoins > 0 ? $" and {glintcoins} Glintcoins, because he had to wait"
            : recruit.GlintcoinsFrom > 0 ? $", plus {Scouts.PriceOfWaiting} Glintcoins if kept waiting"
            : "";
        string hope =
            card.Age < 21 * Player.DaysAYear ? "learns fast at his age: train him!" : $"is from {card.Region}.";
        return new()
        {
            Id = recruit.Id,
            Player = card,
            Rarity = recruit.Rarity,
            SigningBonus = bonus,
            Glintcoins = glintcoins,
            CanBeSold = !recruit.IsFromTrip,
            WhyNoRoom = World.SquadSizes.WhyNotAdd(ClubOf(World.Managers[recruit.ManagerId])),
            AssistantAdvice = $"{card.Name} {hope} He'll sign for a bonus of {Format.Number(bonus)}{more}.",
        };
    }
}
