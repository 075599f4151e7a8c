namespace Vantrel.Server.Tests;

/// <summary>Tests the shop, where practice money buys Glintcoins, and Glintcoins buy everything else.</summary>
public sealed class ShopTests : ManagerTests
{
    ApiResponse Buy(string item) => Game.Send(ApiHelper.BuyForPracticeMoney(item));

    ShopPage GetOffers() => Game.Send(ApiHelper.GetShopOffers());

    KitRewards BuyKits(CoachKit kit, int count = 1) => Game.Send(ApiHelper.BuyKits(kit.Id, count, -1));

    KitRewards BuyPowerUpKit(PowerUpKit kit) => Game.Send(ApiHelper.BuyKits(kit.Id, 1, kit.NextCycleId));

    void SetGlintcoins(int glintcoins) =>
        ChangeWorld(() =>
            World.Bank.PayGlintcoins(World.Managers.Edit(Manager), glintcoins - Manager.Glintcoins, "Test")
        );

    [Fact]
    public void Practice_money_buys_one_of_the_offered_packs_of_Glintcoins_a_day()
    {
        int glintcoinsBefore = Manager.Glintcoins;
        Assert.Equal("ERROR", Buy("glintcoins_1000000").Status);

        Assert.Equal(glintcoinsBefore + 110, Buy("glintcoins_110").CurrentUserData.Glintcoins);

        Assert.Equal("ERROR", Buy("glintcoins_3").Status);
        Assert.Equal(glintcoinsBefore + 110, Manager.Glintcoins);
    }

    [Fact]
    public void Glintcoins_buy_kits_of_coach_cards()
    {
        var kit = GetOffers().CoachKits[1];
        SetGlintcoins(kit.Cost);

        var rewards = BuyKits(kit);

        // with luck, a kit holds one more card
        Assert.InRange(rewards.CoachCards.Count, kit.CardCount, kit.CardCount + 1);
        Assert.Equal(0, Manager.Glintcoins);
        Assert.Equal("INSUFFICIENT_CREDITS", BuyKits(kit).Status);
    }

    [Fact]
    public void Earned_Glintcoins_are_spent_before_bought_ones()
    {
        int earned = Manager.Glintcoins;
        Buy("glintcoins_110");
        var kit = GetOffers().CoachKits[1];

        BuyKits(kit);

        var account = Game.Send(ApiHelper.GetGlintcoinsPage());
        Assert.Equal(earned + 110 - kit.Cost, account.BoughtGlintcoins + account.EarnedGlintcoins);
        Assert.Equal(Math.Max(0, earned - kit.Cost), account.EarnedGlintcoins);
        Assert.Equal($"−{kit.Cost}", account.Payments[0].AmountText);
    }

    [Fact]
    public void The_first_kit_is_free_and_the_second_is_not()
    {
        Buy("glintcoins_110");
        int glintcoinsBefore = Manager.Glintcoins;
        var kit = GetOffers().CoachKits[0];
        Assert.Equal("Free", kit.ButtonText);

        BuyKits(kit);
        Assert.Equal(glintcoinsBefore, Manager.Glintcoins);
        Assert.Equal("", GetOffers().CoachKits[0].ButtonText);

        BuyKits(kit);
        Assert.Equal(glintcoinsBefore - GetOffers().CoachKits[0].Cost, Manager.Glintcoins);
    }

    [Fact]
    public void Five_kits_are_bought_together_or_not_at_all()
    {
        Buy("glintcoins_110");
        var kit = GetOffers().CoachKits[0];
        int glintcoinsBefore = Manager.Glintcoins;
        Assert.Equal("ERROR", BuyKits(kit, count: -5).Status);

        var rewards = BuyKits(kit, count: 5);
        Assert.Equal(glintcoinsBefore - 5 * kit.Cost, Manager.Glintcoins);
        Assert.InRange(rewards.CoachCards.Count, 15, 20);
        Assert.Equal(rewards.CoachCards.Count, World.CoachCards.CardsOf(Manager).Count);

        SetGlintcoins(5 * kit.Cost - 1);
        Assert.Equal("INSUFFICIENT_CREDITS", BuyKits(kit, count: 5).Status);
        Assert.Equal(rewards.CoachCards.Count, World.CoachCards.CardsOf(Manager).Count);
    }

    [Fact]
    public void A_free_kit_can_be_collected_once_a_day()
    {
        var kit = Game.Send(ApiHelper.CollectDailyKit());
        Assert.Equal("SUCCESS", kit.Status);
        var talent = kit.TalentPoints[0];
        Assert.Equal(talent.Points, Manager.Scouting.GainsOf(talent.Rarity).Talent);
        var jersey = kit.JerseyPoints[0];
        Assert.Equal(jersey.Points, Manager.Scouting.GainsOf(jersey.Rarity).JerseyPoints);

        Assert.Equal("ERROR", Game.Send(ApiHelper.CollectDailyKit()).Status);
        Assert.False(GetOffers().CanCollectDailyKit);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.True(GetOffers().CanCollectDailyKit);
    }

    [Fact]
    public void Power_up_kit_contains_the_card_that_was_shown()
    {
        Buy("glintcoins_110");
        var kit = GetOffers().PowerUpKits[1];
        // it holds either talent or jersey points
        var shownCard = kit.KnownCard;

        var rewards = BuyPowerUpKit(kit);

        var cards = shownCard.TalentPoints > 0 ? rewards.TalentPoints : rewards.JerseyPoints;
        Assert.Contains(cards, card =>
            card.Points == shownCard.TalentPoints + shownCard.JerseyPoints
            && card.Rarity == shownCard.TalentRarity + shownCard.JerseyRarity
        );
        Assert.Equal(kit.CardCount, rewards.TalentPoints.Count + rewards.JerseyPoints.Count);
    }

    /// <summary>The game repeats a request if the response was lost.</summary>
    [Fact]
    public void Repeated_request_for_a_power_up_kit_is_not_charged_again()
    {
        Buy("glintcoins_110");
        int glintcoinsBefore = Manager.Glintcoins;
        var kit = GetOffers().PowerUpKits[1];

        BuyPowerUpKit(kit);
        Assert.Equal("ERROR", BuyPowerUpKit(kit).Status);
        Assert.Equal(glintcoinsBefore - kit.Cost, Manager.Glintcoins);

        var nextKit = GetOffers().PowerUpKits[1];
        Assert.False(nextKit.IsFirstKitToday);
        Assert.Equal("SUCCESS", BuyPowerUpKit(nextKit).Status);
    }

    [Fact]
    public void Surplus_talent_points_are_converted_to_jersey_points()
    {
        Buy("glintcoins_110");
        var gains = Enumerable.Range(1, ScoutBook.Rarities).Select(Manager.Scouting.GainsOf).ToList();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager);
            gains.ForEach(gain => gain.Talent = ScoutBook.MaxTalent);
        });
        int pointsBefore = CountJerseyPoints();

        var kit = GetOffers().PowerUpKits[2];
        var rewards = BuyPowerUpKit(kit);
        Assert.Empty(rewards.TalentPoints);
        Assert.Equal(kit.CardCount, rewards.JerseyPoints.Count);
        int wonPoints = rewards.JerseyPoints.Sum(card => card.Points);
        Assert.Equal(pointsBefore + wonPoints, CountJerseyPoints());

        var freeRewards = Game.Send(ApiHelper.CollectDailyKit());
        Assert.Empty(freeRewards.TalentPoints);
        Assert.Equal(2, freeRewards.JerseyPoints.Count);
        wonPoints += freeRewards.JerseyPoints.Sum(card => card.Points);
        Assert.Equal(pointsBefore + wonPoints, CountJerseyPoints());

        int CountJerseyPoints() => gains.Sum(gain => gain.Jerseys * ScoutBook.PointsPerJersey + gain.JerseyPoints);
    }

    [Fact]
    public void Card_of_the_day_has_a_limited_supply_renewed_each_day()
    {
        Buy("glintcoins_110");
        int glintcoinsBefore = Manager.Glintcoins;
        var offer = GetOffers().DailyOffer;

        for (int i = 0; i < offer.AvailableCount; i++)
            Assert.Equal("SUCCESS", Game.Send(ApiHelper.BuyCardOfTheDay(offer.Id)).Status);
        Assert.Equal("ERROR", Game.Send(ApiHelper.BuyCardOfTheDay(offer.Id)).Status);
        Assert.Equal(glintcoinsBefore - offer.AvailableCount * offer.GlintcoinsRequired, Manager.Glintcoins);
        Assert.Equal(offer.AvailableCount, World.CoachCards.CardsOf(Manager).Count);

        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(offer.AvailableCount, GetOffers().DailyOffer.AvailableCount);
    }

    [Theory, InlineData(7), InlineData(4), InlineData(1)]
    public void All_kits_give_similar_value_per_Glintcoin(int division)
    {
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub), highest: division));
        var offers = GetOffers();
        SetGlintcoins(offers.DailyOffer.GlintcoinsRequired);
        Game.Send(ApiHelper.BuyCardOfTheDay(offers.DailyOffer.Id));
        var cardOfTheDay = Assert.Single(World.CoachCards.CardsOf(Manager));

        List<float> coachPointsPerGlintcoin =
        [
            .. offers.CoachKits.Select(kit =>
                (float)kit.SureCards.Sum(cards => cards.CardCount * cards.PointsPerCard) / kit.Cost
            ),
            (float)CoachCards.PointsOf(cardOfTheDay.Level) / offers.DailyOffer.GlintcoinsRequired,
        ];
        Assert.True(
            coachPointsPerGlintcoin.Max() < 2 * coachPointsPerGlintcoin.Min(),
            string.Join(", ", coachPointsPerGlintcoin)
        );
        var cardsPerGlintcoin = offers.PowerUpKits.Select(kit => (float)kit.CardCount / kit.Cost);
        Assert.Single(cardsPerGlintcoin.Distinct());
    }

    List<TimedOffer> GetSpecialOffers() => Game.GetDashboard().EligibleOffers;

    void SetManagerLevel(int level) =>
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(level));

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

    [Fact]
    public void Special_offer_expires_after_a_day()
    {
        SetManagerLevel(4);
        string productId = Assert.Single(GetSpecialOffers()).ProductId;

        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.DoesNotContain(GetSpecialOffers(), offer => offer.ProductId == productId);
    }

    [Fact]
    public void Special_offer_for_a_victory_appears_only_after_the_match()
    {
        TestServer.Advance(TimeSpan.FromMinutes(8));
        SetManagerLevel(3);
        var match = World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Live);
        ChangeWorld(() => World.Matches.Edit(match).WinnerId = Manager.ClubId);
        Assert.Empty(GetSpecialOffers());

        ChangeWorld(() => World.Matches.Edit(match).Status = MatchStatus.Ended);
        Assert.Single(GetSpecialOffers());
    }

    [Fact]
    public void New_membership_months_are_added_to_the_remaining_days()
    {
        Assert.False(World.IsMember(Manager));

        Buy("membership_3");
        var userData = Buy("membership_6").CurrentUserData;

        Assert.True(userData.IsCorvalant);
        const int NineMonths = 9 * 30;
        Assert.InRange(userData.MembershipDaysLeft, NineMonths - 1, NineMonths);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Form_refresh_trial_is_no_longer_offered_after_joining_or_using_it(bool joins)
    {
        ChangeWorld(() => World.FormRefreshes.OfferTrial(Manager));
        Assert.Contains(World.PopupsOf[Manager.Id], popup => popup.Type == PopupKind.FormRefreshTrial);

        if (joins)
            Buy("membership_3");
        else
            ChangeWorld(() => World.FormRefreshes.Use(Manager));

        Assert.DoesNotContain(World.PopupsOf[Manager.Id], popup => popup.Type == PopupKind.FormRefreshTrial);
    }
}
