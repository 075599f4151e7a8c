/*
 * Handles a manager's scouting requests: showing the home and map pages, finding a recruit,
 * deciding what happens to him, and saving preferences. The constructor maps each request to a
 * handler, while searches, charges and refusals are left to World.Scouts, World.ScoutTrips and
 * World.ScoutJerseys. Both pages begin as objects from ScoutTrips, to which the handlers add
 * preferences, choices and the waiting recruit. CreateCard serves new and waiting recruits alike,
 * so both show the same terms.
 */
namespace Vantrel.Server;

sealed class ScoutEndpoints : Endpoints
{
    /// <summary>
    /// The three option lists are sent to the pages and also define what ParseChoice accepts, so an
    /// option removed here can no longer be saved. They are shared between requests and must only
    /// be read.
    /// </summary>
    static readonly List<LabelledText> roleOptions =
    [
        CreateOption("Anybody", ScoutWishes.Any),
        CreateOption("Batsman", ScoutWishes.Batsman),
        CreateOption("Bowler", ScoutWishes.Bowler),
        CreateOption("Keeper", ScoutWishes.Keeper),
    ];
    static readonly List<LabelledText> battingOptions =
    [
        CreateOption("Any batsman", ScoutWishes.Any),
        CreateOption("Left-hander", ScoutWishes.LeftHand),
        CreateOption("Right-hander", ScoutWishes.RightHand),
    ];
    static readonly List<LabelledText> bowlingOptions =
    [
        CreateOption("Any bowler", ScoutWishes.Any),
        CreateOption("Seam", ScoutWishes.Seam),
        CreateOption("Spin", ScoutWishes.Spin),
    ];

    /// <summary>The countries from which players can come, each with the regions that managers can choose.</summary>
    static readonly List<Country> countryOptions =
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
        Map(ApiHelper.GetScoutingAtHome).To(OpenHomePage);
        Map(ApiHelper.GetScoutingAbroad).To(ShowWorld);
        Map(ApiHelper.RecruitYouthPlayer).To(RecruitPlayer);
        Map(ApiHelper.CollectScoutPoints).To(Collect);
        // EndRest charges nothing if the rest is already over, so a repeated request is harmless.
        Map(ApiHelper.EndScoutRest).To((Manager manager) => RespondAfter(() => World.ScoutTrips.EndRest(manager)));
        // While the scout travels, repeating the same destination changes and costs nothing, but a
        // different one is refused until he lands.
        Map(ApiHelper.SendScoutAbroad)
            .To((manager, countryId) => RespondAfter(() => World.ScoutTrips.Travel(manager, countryId)));
        Map(ApiHelper.SignYouthPlayer).To((manager, id) => new() { PlayerId = World.Scouts.Sign(manager, id).Id });
        Map(ApiHelper.RejectYouthPlayer).To(Reject);
        Map(ApiHelper.SellYouthPlayer).To(Sell);
        Map(ApiHelper.SaveScoutPreferences).To(SavePreferences);
    }

    static LabelledText CreateOption(string label, string value) => new() { Label = label, Value = value };

    YouthScoutPage OpenHomePage(Manager manager)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.YouthScout);
        return CreateHomePage(manager);
    }

    YouthScoutPage CreateHomePage(Manager manager)
    {
        var page = World.ScoutTrips.CreateHomePage(manager);
        var jerseys = World.ScoutJerseys.CreateCards(manager);
        page.Jerseys = jerseys.Jerseys;
        page.Talents = jerseys.Talents;
        // ScoutTrips has already created page.Scout with the search fee and the price of ending
        // the rest. Add to that object: replacing it would lose both.
        page.Scout.WaitingRecruits = ShowWaitingRecruits(manager);
        AddPreferences(page.Scout, manager);
        return page;
    }

    /// <summary>Adds what the scout looks for, and the choices that members have.</summary>
    void AddPreferences(YouthScoutData scout, Manager manager)
    {
        var wishes = manager.Scouting.Wishes;
        // The wishes below are filled in even if the manager can't change them.
        scout.CanSelectRegionAndPreferences = World.Scouts.CanSetWishes(manager);
        scout.CountryOptions = countryOptions;
        scout.RoleOptions = roleOptions;
        scout.BattingStyleOptions = battingOptions;
        scout.BowlingStyleOptions = bowlingOptions;
        scout.PreferredRole = wishes.Plays;
        scout.PreferredBattingStyle = wishes.Bats;
        scout.PreferredBowlingStyle = wishes.Bowls;
        // Without a matching country, no preferred country is set. The copy keeps just the wished
        // region, or an empty list if none matches, and leaves the shared countryOptions whole.
        if (countryOptions.Find(country => country.Id == wishes.CountryId) is { } preferredCountry)
            scout.PreferredCountry = new()
            {
                Id = preferredCountry.Id,
                Name = preferredCountry.Name,
                Regions = preferredCountry.Regions.FindAll(region => region.Id == wishes.RegionId),
            };
    }

    /// <summary>
    /// Offers no choice of country, because a search abroad takes place in the country where the
    /// scout is.
    /// </summary>
    ScoutMapPage ShowWorld(Manager manager)
    {
        var page = World.ScoutTrips.CreateMapPage(manager);
        var wishes = manager.Scouting.Wishes;
        page.Scout.WaitingRecruits = ShowWaitingRecruits(manager);
        page.RoleOptions = roleOptions;
        page.BattingStyleOptions = battingOptions;
        page.BowlingStyleOptions = bowlingOptions;
        page.PreferredRole = wishes.Plays;
        page.PreferredBattingStyle = wishes.Bats;
        page.PreferredBowlingStyle = wishes.Bowls;
        return page;
    }

    /// <summary>
    /// A search or a jersey is refused while a recruit waits, so this list holds one card at most.
    /// </summary>
    List<ScoutedRecruit> ShowWaitingRecruits(Manager manager) =>
        World.Scouts.WaitingRecruitOf(manager) is { } recruit ? [CreateCard(recruit)] : [];

    YouthScoutPage Collect(Manager manager)
    {
        // Moves the found points to the collected ones before the page is built. Until that is
        // done, SearchAtHome refuses to search.
        World.ScoutTrips.Collect(manager);
        return OpenHomePage(manager);
    }

    /// <param name="rarity">The rarity of the jersey that calls a player, or 0 to have the scout search for one.</param>
    /// <param name="countryId">The foreign country in which the scout searches, or 0 for home.</param>
    RecruitPlayerData RecruitPlayer(Manager manager, int rarity, int countryId)
    {
        Recruit recruit;
        // The jersey comes first: rarity 2 with country 5 calls a rare player and ignores the
        // country. Rarity 0 with country 5 searches there, and is refused if the scout is
        // elsewhere. Both at 0 means a search at home.
        if (rarity > 0)
            recruit = World.ScoutJerseys.Call(manager, rarity);
        else if (countryId > 0)
            recruit = World.ScoutTrips.SearchAbroad(manager, countryId);
        else
            recruit = World.ScoutTrips.SearchAtHome(manager);
        // The skills are listed after the search, which may have spent points. With 9 collected
        // for a skill, 7 count and are spent at home, so the answer shows the remaining 2.
        return new() { NewRecruit = CreateCard(recruit), Skills = World.ScoutTrips.ListSkillRanges(manager) };
    }

    ScoutedRecruit CreateCard(Recruit recruit)
    {
        var player = World.CardOf(World.Cricketers[recruit.PlayerId]);
        // Recruits from trips can't be sold back, so they show a price of 0 together with
        // CanBeSold as false.
        player.RecommendedPrice = recruit.IsFromTrip ? 0 : World.Scouts.PriceOf(recruit);
        return new()
        {
            Id = recruit.Id,
            Player = player,
            Rarity = recruit.Rarity,
            SigningBonus = World.Scouts.SigningBonusOf(recruit),
            Glintcoins = World.Scouts.GlintcoinsFor(recruit),
            CanBeSold = !recruit.IsFromTrip,
            WhyNoRoom = World.SquadSizes.WhyNotAdd(ClubOf(World.Managers[recruit.ManagerId])),
            AssistantAdvice = CreateAdvice(recruit, player),
        };
    }

    string CreateAdvice(Recruit recruit, Player player)
    {
        const int AdultAge = 21 * Player.DaysAYear;
        // Age is counted in days, and a player of exactly 21 years is no longer young.
        bool isYoung = player.Age < AdultAge;
        string praise = isYoung ? "learns fast at his age: train him!" : $"is from {player.Region}.";
        string price = Format.Number(World.Scouts.SigningBonusOf(recruit));
        int glintcoins = World.Scouts.GlintcoinsFor(recruit);
        // A picky search abroad sets GlintcoinsFrom to one day after the find. Test the charge
        // that is due now first, since GlintcoinsFrom is above 0 in that case too. At 0, the
        // advice names the bonus alone.
        if (glintcoins > 0)
            price += $" and {glintcoins} Glintcoins, because he had to wait";
        else if (recruit.GlintcoinsFrom > 0)
            price += $", plus {Scouts.PriceOfWaiting} Glintcoins if kept waiting";
        return $"{player.Name} {praise} He'll sign for a bonus of {price}.";
    }

    RecruitDecisionResult Reject(Manager manager, int id)
    {
        World.Scouts.SendHome(manager, id);
        return new();
    }

    RecruitDecisionResult Sell(Manager manager, int id)
    {
        World.Scouts.Sell(manager, id);
        return new();
    }

    /// <summary>Saves what kind of player the scout looks for. Preferences that are left out keep their values.</summary>
    ApiResponse SavePreferences(
        Manager manager,
        string role,
        string bowlingStyle,
        string battingStyle,
        int countryId,
        int regionId
    )
    {
        var current = manager.Scouting.Wishes;
        // The region belongs to the country, so they are replaced together. Country 3 with region
        // 0 clears the old region, but region 12 without a country is ignored.
        bool hasCountry = countryId > 0;
        // SetWishes receives a complete new object, so each kept value has to be copied from the
        // current wishes. A field left out here would be reset.
        World.Scouts.SetWishes(
            manager,
            new()
            {
                CountryId = hasCountry ? countryId : current.CountryId,
                RegionId = hasCountry ? regionId : current.RegionId,
                Plays = ParseChoice(roleOptions, role, current.Plays),
                Bats = ParseChoice(battingOptions, battingStyle, current.Bats),
                Bowls = ParseChoice(bowlingOptions, bowlingStyle, current.Bowls),
            }
        );
        // The message is the same if unknown choices were ignored and nothing changed.
        return new() { Message = "Your scout knows who to look for." };
    }

    /// <summary>
    /// The match is exact. Any is among the options, so it replaces an earlier choice instead of
    /// counting as left out.
    /// </summary>
    static string ParseChoice(List<LabelledText> options, string value, string current) =>
        options.Exists(option => option.Value == value) ? value : current;
}
