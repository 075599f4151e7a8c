namespace Vantrel.Server.Tests;

/// <summary>Tests the shop, where practice money buys Glintcoins, and Glintcoins buy everything else.</summary>
public sealed class ShopTests : ManagerTests
{
    ApiResponse Buy(string item) => Game.Send(ApiHelper.BuyForPracticeMoney(item));

    void BuyMembership(int months) => Assert.Equal("SUCCESS", Buy($"membership_{months}").Status);

    ShopPage GetOffers() => Game.Send(ApiHelper.GetShopOffers());

    /// <summary>A kit of coach cards that always costs something. The first one in the shop is free once.</summary>
    CoachKit GetPaidKit() => GetOffers().CoachKits[1];

    KitRewards BuyKits(CoachKit kit, int count = 1) => Game.Send(ApiHelper.BuyKits(kit.Id, count, nextCycleId: -1));

    KitRewards BuyPowerUpKit(PowerUpKit kit) => Game.Send(ApiHelper.BuyKits(kit.Id, 1, kit.NextCycleId));

    /// <summary>
    /// Glintcoins cost practice money, which isn't real. With a pack every evening, the time machine would soon make a
    /// manager unbeatable.
    /// </summary>
    [Fact]
    public void Second_pack_of_Glintcoins_is_not_sold_in_the_same_season()
    {
        int glintcoinsBefore = Manager.Glintcoins;

        var firstPurchase = Buy("glintcoins_110");
        StartNextDay();
        var secondPurchase = Buy("glintcoins_3");

        Assert.Equal(glintcoinsBefore + 110, firstPurchase.CurrentUserData.Glintcoins);
        Assert.Equal(ResponseStatus.Error, secondPurchase.Status);
        Assert.Equal(glintcoinsBefore + 110, Manager.Glintcoins);
    }

    [Fact]
    public void Pack_that_the_shop_does_not_offer_cannot_be_bought()
    {
        int glintcoinsBefore = Manager.Glintcoins;

        var purchase = Buy("glintcoins_1000000");

        Assert.Equal(ResponseStatus.Error, purchase.Status);
        Assert.Equal(glintcoinsBefore, Manager.Glintcoins);
    }

    [Fact]
    public void Glintcoins_buy_kits_of_coach_cards()
    {
        var kit = GetPaidKit();
        SetGlintcoins(kit.Cost);

        var rewards = BuyKits(kit);

        // with luck, a kit holds one more card
        Assert.InRange(rewards.CoachCards.Count, kit.CardCount, kit.CardCount + 1);
        Assert.Equal(0, Manager.Glintcoins);
        Assert.Equal("INSUFFICIENT_CREDITS", BuyKits(kit).Status);
    }

    /// <summary>The manager has earned one Glintcoin less than the kit costs, so it also takes a bought one.</summary>
    [Fact]
    public void Earned_Glintcoins_are_spent_before_bought_ones()
    {
        var kit = GetPaidKit();
        SetGlintcoins(kit.Cost - 1);
        Buy("glintcoins_110");

        BuyKits(kit);

        var account = Game.Send(ApiHelper.GetGlintcoinsPage());
        Assert.Equal(0, account.EarnedGlintcoins);
        Assert.Equal(109, account.BoughtGlintcoins);
        Assert.Equal($"−{kit.Cost}", account.Payments[0].AmountText);
    }

    [Fact]
    public void The_first_kit_is_free_and_the_second_is_not()
    {
        SetGlintcoins(100);
        var freeKit = GetOffers().CoachKits[0];
        Assert.Equal("Free", freeKit.ButtonText);

        BuyKits(freeKit);
        Assert.Equal(100, Manager.Glintcoins);

        // without a text, the button shows the price
        var sameKit = GetOffers().CoachKits[0];
        Assert.Equal("", sameKit.ButtonText);
        BuyKits(sameKit);
        Assert.Equal(100 - sameKit.Cost, Manager.Glintcoins);
    }

    [Fact]
    public void Five_kits_are_not_sold_if_one_Glintcoin_is_missing()
    {
        var kit = GetOffers().CoachKits[0];
        int glintcoins = 5 * kit.Cost - 1;
        SetGlintcoins(glintcoins);

        var response = BuyKits(kit, count: 5);

        Assert.Equal("INSUFFICIENT_CREDITS", response.Status);
        Assert.Equal(glintcoins, Manager.Glintcoins);
        Assert.Empty(World.CoachCards.CardsOf(Manager));
    }

    /// <summary>Each of these kits holds three cards, or four with luck.</summary>
    [Fact]
    public void Five_kits_can_be_bought_together()
    {
        var kit = GetOffers().CoachKits[0];
        SetGlintcoins(5 * kit.Cost);

        var rewards = BuyKits(kit, count: 5);

        Assert.Equal(0, Manager.Glintcoins);
        Assert.InRange(rewards.CoachCards.Count, 15, 20);
        Assert.Equal(rewards.CoachCards.Count, World.CoachCards.CardsOf(Manager).Count);
    }

    [Fact]
    public void Negative_number_of_kits_cannot_be_bought()
    {
        int glintcoinsBefore = Manager.Glintcoins;
        Assert.Equal("ERROR", BuyKits(GetOffers().CoachKits[0], count: -5).Status);
        Assert.Equal(glintcoinsBefore, Manager.Glintcoins);
    }

    /// <summary>With talent points and jersey points, the scout finds young players.</summary>
    [Fact]
    public void Free_kit_holds_talent_points_and_jersey_points()
    {
        var kit = Game.ExpectSuccess(ApiHelper.CollectDailyKit());

        var talent = kit.TalentPoints[0];
        Assert.Equal(talent.Points, Manager.Scouting.GainsOf(talent.Rarity).Talent);
        var jersey = kit.JerseyPoints[0];
        Assert.Equal(jersey.Points, Manager.Scouting.GainsOf(jersey.Rarity).JerseyPoints);
    }

    [Fact]
    public void A_free_kit_can_be_collected_once_a_day()
    {
        Game.ExpectSuccess(ApiHelper.CollectDailyKit());
        Game.ExpectRefusal(ApiHelper.CollectDailyKit());
        Assert.False(GetOffers().CanCollectDailyKit);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.True(GetOffers().CanCollectDailyKit);
    }

    /// <summary>The cards in these kits hold either talent points or jersey points. The shop shows one in advance.</summary>
    [Fact]
    public void Power_up_kit_contains_the_card_that_was_shown()
    {
        SetGlintcoins(100);
        var kit = GetOffers().PowerUpKits[1];

        var rewards = BuyPowerUpKit(kit);

        Assert.Equal(kit.CardCount, rewards.TalentPoints.Count + rewards.JerseyPoints.Count);
        Assert.True(ContainsCard(rewards, kit.KnownCard));
    }

    static bool ContainsCard(KitRewards rewards, PowerUpCard card) =>
        rewards.TalentPoints.Exists(talent => talent.Points == card.TalentPoints && talent.Rarity == card.TalentRarity)
        || rewards.JerseyPoints.Exists(jersey =>
            jersey.Points == card.JerseyPoints && jersey.Rarity == card.JerseyRarity
        );

    /// <summary>The game repeats a request if the response was lost. The server refuses to sell the same kit twice.</summary>
    [Fact]
    public void Repeated_request_for_a_power_up_kit_is_not_charged_again()
    {
        SetGlintcoins(100);
        var kit = GetOffers().PowerUpKits[1];

        Assert.Equal(ResponseStatus.Success, BuyPowerUpKit(kit).Status);
        Assert.Equal(ResponseStatus.Error, BuyPowerUpKit(kit).Status);

        Assert.Equal(100 - kit.Cost, Manager.Glintcoins);
    }

    [Fact]
    public void Shop_offers_another_power_up_kit_after_each_purchase()
    {
        SetGlintcoins(100);

        var firstKit = GetLargerKit();
        Assert.Equal(ResponseStatus.Success, BuyPowerUpKit(firstKit).Status);

        var secondKit = GetLargerKit();
        Assert.NotEqual(firstKit.NextCycleId, secondKit.NextCycleId);
        Assert.Equal(ResponseStatus.Success, BuyPowerUpKit(secondKit).Status);

        PowerUpKit GetLargerKit() => GetOffers().PowerUpKits[1];
    }

    /// <summary>For the first kit of the day, the shop shows one of the cards in advance.</summary>
    [Fact]
    public void Second_power_up_kit_does_not_count_as_the_first_of_the_day()
    {
        SetGlintcoins(100);
        BuyPowerUpKit(GetOffers().PowerUpKits[1]);
        Assert.All(GetOffers().PowerUpKits, kit => Assert.False(kit.IsFirstKitToday));
    }

    static readonly IEnumerable<int> rarities = Enumerable.Range(1, ScoutBook.Rarities);

    void FillTalentPoints() =>
        ChangeWorld(() =>
        {
            var scouting = World.Managers.Edit(Manager).Scouting;
            foreach (int rarity in rarities)
                scouting.GainsOf(rarity).Talent = ScoutBook.MaxTalent;
        });

    /// <summary>Counts the manager's jersey points, including those that have already become jerseys.</summary>
    int CountJerseyPoints() =>
        rarities
            .Select(Manager.Scouting.GainsOf)
            .Sum(gains => gains.Jerseys * ScoutBook.PointsPerJersey + gains.JerseyPoints);

    /// <summary>Each card in a kit holds talent points or jersey points, but the scout can use only so much talent.</summary>
    [Fact]
    public void Power_up_kit_holds_only_jersey_points_when_the_scout_needs_no_talent_points()
    {
        SetGlintcoins(100);
        FillTalentPoints();
        var largestKit = GetOffers().PowerUpKits[^1];

        var rewards = BuyPowerUpKit(largestKit);

        Assert.Empty(rewards.TalentPoints);
        Assert.Equal(largestKit.CardCount, rewards.JerseyPoints.Count);
    }

    /// <summary>Each card in a kit holds talent points or jersey points, but the scout can use only so much talent.</summary>
    [Fact]
    public void Manager_gets_the_jersey_points_in_a_power_up_kit()
    {
        SetGlintcoins(100);
        FillTalentPoints(); // so that all cards hold jersey points
        int pointsBefore = CountJerseyPoints();

        var rewards = BuyPowerUpKit(GetOffers().PowerUpKits[^1]);

        int pointsInKit = rewards.JerseyPoints.Sum(card => card.Points);
        Assert.Equal(pointsBefore + pointsInKit, CountJerseyPoints());
    }

    /// <summary>Usually, the free kit holds a card with talent points and a card with jersey points.</summary>
    [Fact]
    public void Free_kit_holds_only_jersey_points_when_the_scout_needs_no_talent_points()
    {
        FillTalentPoints();
        int pointsBefore = CountJerseyPoints();

        var rewards = Game.Send(ApiHelper.CollectDailyKit());

        Assert.Empty(rewards.TalentPoints);
        Assert.Equal(2, rewards.JerseyPoints.Count);
        Assert.Equal(pointsBefore + rewards.JerseyPoints.Sum(card => card.Points), CountJerseyPoints());
    }

    /// <summary>Buys all cards of the day, and returns the offer as it was before.</summary>
    DailyOffer BuyAllCardsOfTheDay(int glintcoins)
    {
        SetGlintcoins(glintcoins);
        var offer = GetOffers().DailyOffer;
        for (int i = 0; i < offer.AvailableCount; i++)
            Game.ExpectSuccess(ApiHelper.BuyCardOfTheDay(offer.Id));
        return offer;
    }

    /// <summary>The shop sells a coach card each day, in a limited number.</summary>
    [Fact]
    public void Card_of_the_day_can_be_bought_until_the_supply_runs_out()
    {
        const int Glintcoins = 100;
        var offer = BuyAllCardsOfTheDay(Glintcoins);

        Game.ExpectRefusal(ApiHelper.BuyCardOfTheDay(offer.Id));

        Assert.Equal(offer.AvailableCount, World.CoachCards.CardsOf(Manager).Count);
        Assert.Equal(Glintcoins - offer.AvailableCount * offer.GlintcoinsRequired, Manager.Glintcoins);
    }

    /// <summary>The shop sells a coach card each day, in a limited number.</summary>
    [Fact]
    public void Supply_of_the_card_of_the_day_is_renewed_each_day()
    {
        int supply = BuyAllCardsOfTheDay(glintcoins: 100).AvailableCount;

        TestServer.Clock.Advance(TimeSpan.FromDays(1));

        Assert.Equal(supply, GetOffers().DailyOffer.AvailableCount);
    }

    void MoveToDivision(int division) =>
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub), highest: division));

    /// <summary>Coach cards hold points. The shop sells them in kits, and a single card each day.</summary>
    [Theory, InlineData(7), InlineData(4), InlineData(1)]
    public void No_offer_of_coach_cards_gives_twice_as_many_points_per_Glintcoin_as_another(int division)
    {
        MoveToDivision(division);

        var offers = GetOffers();
        List<float> pointsPerGlintcoin =
        [
            GetPointsPerGlintcoin(offers.DailyOffer),
            .. offers.CoachKits.Select(GetPointsPerGlintcoin),
        ];

        Assert.True(pointsPerGlintcoin.Max() < 2 * pointsPerGlintcoin.Min());
    }

    static float GetPointsPerGlintcoin(CoachKit kit) =>
        (float)kit.SureCards.Sum(cards => cards.CardCount * cards.PointsPerCard) / kit.Cost;

    /// <summary>Buys the card of the day, because the shop doesn't say how many points it has.</summary>
    float GetPointsPerGlintcoin(DailyOffer offer) =>
        (float)CoachCards.PointsOf(BuyCardOfTheDay(offer).Level) / offer.GlintcoinsRequired;

    CoachCard BuyCardOfTheDay(DailyOffer offer)
    {
        SetGlintcoins(offer.GlintcoinsRequired);
        Game.ExpectSuccess(ApiHelper.BuyCardOfTheDay(offer.Id));
        return Assert.Single(World.CoachCards.CardsOf(Manager));
    }

    /// <summary>Young players are worth twenty times as much in the first division as in the last.</summary>
    [Fact]
    public void Price_of_a_youth_player_suits_every_division()
    {
        var worthPerGlintcoin = new List<long>();
        foreach (int division in new[] { 7, 4, 1 })
        {
            MoveToDivision(division);
            var offer = World.Shop.CreatePage(Manager).YouthOffer;
            worthPerGlintcoin.Add(offer.MinWorth / offer.Cost);
        }

        Assert.True(worthPerGlintcoin.Max() < 4 * worthPerGlintcoin.Min());
    }

    /// <summary>Otherwise, managers could turn a few Glintcoins into more club money than a season brings.</summary>
    [Fact]
    public void Youth_player_from_the_shop_has_to_prove_himself_before_other_clubs_pay_for_him()
    {
        SetGlintcoins(100);
        int youthId = 0;

        ChangeWorld(() => youthId = World.Shop.BuyYouth(Manager).Id);

        Assert.Equal(ClubRules.MinAskingPrice, World.MarketPrices.PriceOf(World.Cricketers[youthId]));
    }

    [Theory, InlineData(7), InlineData(4), InlineData(1)]
    public void Cards_cost_the_same_in_all_power_up_kits(int division)
    {
        MoveToDivision(division);
        var kits = GetOffers().PowerUpKits;

        Assert.Equal(3, kits.Count);
        Assert.Single(kits.Select(kit => (float)kit.CardCount / kit.Cost).Distinct());
    }

    List<TimedOffer> GetSpecialOffers() => Game.GetDashboard().EligibleOffers;

    /// <summary>One of the special offers is for managers of level 3 who have won ten five-over matches.</summary>
    [Fact]
    public void Special_offer_is_sold_once()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Wins = 10);
        Assert.Empty(GetSpecialOffers());

        SetManagerLevel(3);
        var offer = Assert.Single(GetSpecialOffers());

        Assert.Equal("SUCCESS", Buy(offer.ProductId).Status);
        Assert.Equal("This offer has ended.", Buy(offer.ProductId).Message);
    }

    /// <summary>Managers get one of the special offers when they reach level 4.</summary>
    [Fact]
    public void Special_offer_expires_after_a_day()
    {
        SetManagerLevel(4);
        string productId = Assert.Single(GetSpecialOffers()).ProductId;

        TestServer.Clock.Advance(TimeSpan.FromDays(1));

        Assert.DoesNotContain(GetSpecialOffers(), offer => offer.ProductId == productId);
    }

    /// <summary>The server knows the winner as soon as a match begins, but the offer would give the result away.</summary>
    [Fact]
    public void Special_offer_for_a_victory_appears_only_after_the_match()
    {
        SetManagerLevel(3);
        // the first league match begins after seven and a half minutes
        TestServer.Advance(TimeSpan.FromMinutes(8));
        var match = World.MatchesOf(Manager.ClubId).Single(match => match.Status == MatchStatus.Live);
        ChangeWorld(() => World.Matches.Edit(match).WinnerId = Manager.ClubId);
        Assert.Empty(GetSpecialOffers());

        ChangeWorld(() => World.Matches.Edit(match).Status = MatchStatus.Ended);

        Assert.Single(GetSpecialOffers());
    }

    [Fact]
    public void New_membership_months_are_added_to_the_remaining_days()
    {
        Assert.False(World.IsMember(Manager));

        BuyMembership(months: 3);
        BuyMembership(months: 6);

        const int DaysInNineMonths = 9 * 30;
        var userData = GetOffers().CurrentUserData;
        Assert.True(userData.IsMember);
        Assert.InRange(userData.MembershipDaysLeft, DaysInNineMonths - 1, DaysInNineMonths);
    }

    /// <summary>Only members can refresh their players' form, but others can try it once.</summary>
    [Fact]
    public void Form_refresh_is_no_longer_offered_for_trial_after_the_manager_has_used_it()
    {
        OfferTrialOfFormRefresh();

        ChangeWorld(() => World.FormRefreshes.RefreshForm(Manager));

        Assert.False(IsFormRefreshOffered());
    }

    /// <summary>Only members can refresh their players' form, but others can try it once.</summary>
    [Fact]
    public void Form_refresh_is_not_offered_for_trial_to_members()
    {
        OfferTrialOfFormRefresh();

        BuyMembership(months: 3);

        Assert.False(IsFormRefreshOffered());
    }

    void OfferTrialOfFormRefresh()
    {
        ChangeWorld(() => World.FormRefreshes.OfferTrial(Manager));
        Assert.True(IsFormRefreshOffered());
    }

    bool IsFormRefreshOffered() => World.PopupsOf[Manager.Id].Exists(popup => popup.Type == PopupKind.FormRefreshTrial);
}
