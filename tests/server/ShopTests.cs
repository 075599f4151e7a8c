namespace Vantrel.Server.Tests;

public sealed class ShopTests : ManagerTests
{
    ApiResponse Buy(string item) => Game.Send(ApiHelper.BuyForPracticeMoney(item));

    [Fact]
    public void Practice_money_buys_Glintcoins_and_Glintcoins_buy_kits()
    {
        Assert.Equal("ERROR", Buy("glintcoins_1000000").Status);
        int before = Manager.Glintcoins;
        Assert.Equal(before + 110, Buy("glintcoins_110").CurrentUserData.Glintcoins);
        Assert.Equal((before + 110, "ERROR"), (Manager.Glintcoins, Buy("glintcoins_3").Status));
        var kit = Game.Send(ApiHelper.GetShopOffers()).CoachKits[1];
        var opened = Game.Send(ApiHelper.BuyKits(kit.Id, 1, -1));
        // with luck, a kit holds one more card
        Assert.InRange(opened.CoachCards.Count, kit.CardCount, kit.CardCount + 1);

        // earned Glintcoins are spent before bought ones
        var account = Game.Send(ApiHelper.GetGlintcoinsPage());
        Assert.Equal(before + 110 - kit.Cost, account.BoughtGlintcoins + account.EarnedGlintcoins);
        Assert.Equal(Math.Max(0, before - kit.Cost), account.EarnedGlintcoins);
        Assert.Equal($"−{kit.Cost}", account.Payments[0].AmountText);

        World.Bank.PayGlintcoins(World.Managers.Edit(Manager), -Manager.Glintcoins, "All gone");
        Assert.Equal("INSUFFICIENT_CREDITS", Game.Send(ApiHelper.BuyKits(kit.Id, 1, -1)).Status);
    }

    [Fact]
    public void The_first_kit_is_free_and_the_second_is_not()
    {
        CoachKit Kit() => Game.Send(ApiHelper.GetShopOffers()).CoachKits[0];
        Buy("glintcoins_110");
        int before = Manager.Glintcoins;
        Assert.Equal("Free", Kit().ButtonText);
        for (int i = 0; i < 2; i++)
            Game.Send(ApiHelper.BuyKits(Kit().Id, 1, -1));
        Assert.Equal((before - Kit().Cost, ""), (Manager.Glintcoins, Kit().ButtonText));
    }

    [Fact]
    public void Five_kits_are_bought_together_or_not_at_all()
    {
        Buy("glintcoins_110");
        var kit = Game.Send(ApiHelper.GetShopOffers()).CoachKits[0];
        int before = Manager.Glintcoins;
        Assert.Equal("ERROR", Game.Send(ApiHelper.BuyKits(kit.Id, -5, -1)).Status);
        var opened = Game.Send(ApiHelper.BuyKits(kit.Id, 5, -1));
        Assert.Equal(
            (before - 5 * kit.Cost, opened.CoachCards.Count),
            (Manager.Glintcoins, World.CoachCards.Of(Manager).Count)
        );
        Assert.InRange(opened.CoachCards.Count, 15, 20);

        World.Bank.PayGlintcoins(World.Managers.Edit(Manager), 5 * kit.Cost - 1 - Manager.Glintcoins, "Nearly enough");
        Assert.Equal("INSUFFICIENT_CREDITS", Game.Send(ApiHelper.BuyKits(kit.Id, 5, -1)).Status);
        Assert.Equal(opened.CoachCards.Count, World.CoachCards.Of(Manager).Count);
    }

    [Fact]
    public void A_free_kit_can_be_collected_once_a_day()
    {
        var kit = Game.Send(ApiHelper.CollectDailyKit());
        Assert.Equal("SUCCESS", kit.Status);
        var talent = kit.TalentPoints[0];
        var jersey = kit.JerseyPoints[0];
        Assert.Equal(
            (talent.Points, jersey.Points),
            (Manager.Scouting.Of(talent.Rarity).Talent, Manager.Scouting.Of(jersey.Rarity).JerseyPoints)
        );
        Assert.Equal("ERROR", Game.Send(ApiHelper.CollectDailyKit()).Status);
        Assert.False(Game.Send(ApiHelper.GetShopOffers()).CanCollectDailyKit);
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.True(Game.Send(ApiHelper.GetShopOffers()).CanCollectDailyKit);
    }

    [Fact]
    public void Power_up_kit_contains_the_card_shown_and_is_charged_once()
    {
        Buy("glintcoins_110");
        PowerUpKit Kit() => Game.Send(ApiHelper.GetShopOffers()).PowerUpKits[1];
        KitRewards Open(PowerUpKit kit) => Game.Send(ApiHelper.BuyKits(kit.Id, 1, kit.NextCycleId));
        var kit = Kit();
        var fixedRewards = kit.KnownCard;
        int before = Manager.Glintcoins;
        var opened = Open(kit);
        var won = fixedRewards.TalentPoints > 0 ? opened.TalentPoints : opened.JerseyPoints;
        Assert.Contains(won, card =>
            card.Points == fixedRewards.TalentPoints + fixedRewards.JerseyPoints
            && card.Rarity == fixedRewards.TalentRarity + fixedRewards.JerseyRarity
        );
        Assert.Equal(kit.CardCount, opened.TalentPoints.Count + opened.JerseyPoints.Count);

        Assert.Equal("ERROR", Open(kit).Status);
        Assert.Equal(before - kit.Cost, Manager.Glintcoins);
        Assert.False(Kit().IsFirstKitToday);
        Assert.Equal("SUCCESS", Open(Kit()).Status);
    }

    [Fact]
    public void Surplus_talent_points_are_converted_to_jersey_points()
    {
        Buy("glintcoins_110");
        ScoutGains[] gains =
        [
            .. Enumerable.Range(1, ScoutBook.Rarities).Select(World.Managers.Edit(Manager).Scouting.Of),
        ];
        foreach (var gain in gains)
            gain.Talent = ScoutBook.MaxTalent;
        int before = Held();
        var kit = Game.Send(ApiHelper.GetShopOffers()).PowerUpKits[2];
        var opened = Game.Send(ApiHelper.BuyKits(kit.Id, 1, kit.NextCycleId));
        Assert.Equal((0, kit.CardCount), (opened.TalentPoints.Count, opened.JerseyPoints.Count));
        Assert.Equal(before + opened.JerseyPoints.Sum(won => won.Points), Held());

        before = Held();
        var free = Game.Send(ApiHelper.CollectDailyKit());
        Assert.Equal((0, 2), (free.TalentPoints.Count, free.JerseyPoints.Count));
        Assert.Equal(before + free.JerseyPoints.Sum(won => won.Points), Held());

        int Held() => gains.Sum(gain => gain.Jerseys * ScoutBook.PointsPerJersey + gain.JerseyPoints);
    }

    [Fact]
    public void Card_of_the_day_has_a_limited_supply_renewed_each_day()
    {
        Buy("glintcoins_110");
        DailyOffer Offer() => Game.Send(ApiHelper.GetShopOffers()).DailyOffer;
        var offer = Offer();
        int before = Manager.Glintcoins;
        for (int i = 0; i < offer.AvailableCount; i++)
            Assert.Equal("SUCCESS", Game.Send(ApiHelper.BuyCardOfTheDay(offer.Id)).Status);
        Assert.Equal("ERROR", Game.Send(ApiHelper.BuyCardOfTheDay(offer.Id)).Status);
        Assert.Equal(
            (before - offer.AvailableCount * offer.GlintcoinsRequired, offer.AvailableCount),
            (Manager.Glintcoins, World.CoachCards.Of(Manager).Count)
        );
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(offer.AvailableCount, Offer().AvailableCount);
    }

    [Theory, InlineData(7), InlineData(4), InlineData(1)]
    public void All_kits_give_similar_value_per_Glintcoin(int division)
    {
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub), highest: division));
        var shop = Game.Send(ApiHelper.GetShopOffers());
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, shop.DailyOffer.GlintcoinsRequired, "Bought"));
        Game.Send(ApiHelper.BuyCardOfTheDay(shop.DailyOffer.Id));
        var cardOfTheDay = Assert.Single(World.CoachCards.Of(Manager));

        // the coach points per Glintcoin that each kit and the card of the day guarantee
        List<float> points =
        [
            .. shop.CoachKits.Select(kit =>
                (float)kit.SureCards.Sum(cards => cards.CardCount * cards.PointsPerCard) / kit.Cost
            ),
            (float)CoachCards.PointsOf(cardOfTheDay.Level) / shop.DailyOffer.GlintcoinsRequired,
        ];
        Assert.True(points.Max() < 2 * points.Min(), string.Join(", ", points));
        Assert.Single(shop.PowerUpKits.Select(kit => (float)kit.CardCount / kit.Cost).Distinct());
    }

    [Fact]
    public void Special_offer_is_sold_once_and_expires_after_a_day()
    {
        Assert.Empty(Game.GetDashboard().EligibleOffers);
        World.Managers.Edit(Manager).FiveOvers.Wins = 10;
        Assert.Empty(Game.GetDashboard().EligibleOffers);
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(3);
        var offer = Assert.Single(Game.GetDashboard().EligibleOffers);
        Assert.Equal("SUCCESS", Buy(offer.ProductId).Status);
        Assert.Equal("This offer has ended.", Buy(offer.ProductId).Message);
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(4);
        string productId = Assert.Single(Game.GetDashboard().EligibleOffers).ProductId;
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.DoesNotContain(Game.GetDashboard().EligibleOffers, other => other.ProductId == productId);
    }

    [Fact]
    public void Special_offer_for_a_victory_appears_only_after_the_match()
    {
        TestServer.Advance(TimeSpan.FromMinutes(8));
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(3);
        var match = World.Matches.Edit(
            World.MatchesOf(Manager.ClubId).First(match => match.Status == MatchStatus.Live)
        );
        match.WinnerId = Manager.ClubId;
        Assert.Empty(Game.GetDashboard().EligibleOffers);
        World.Matches.Edit(match).Status = MatchStatus.Ended;
        Assert.Single(Game.GetDashboard().EligibleOffers);
    }

    [Fact]
    public void New_membership_months_are_added_to_the_remaining_days()
    {
        Assert.False(Game.GetDashboard().CurrentUserData.IsCorvalant);
        Buy("membership_3");
        var member = Buy("membership_6").CurrentUserData;
        Assert.True(member.IsCorvalant);
        Assert.InRange(member.MembershipDaysLeft, 269, 270);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Form_refresh_trial_is_no_longer_offered_after_joining_or_using_it(bool joins)
    {
        ChangeWorld(() => World.FormRefreshes.OfferTrial(Manager));
        if (joins)
            Buy("membership_3");
        else
            ChangeWorld(() => World.FormRefreshes.Use(Manager));
        Assert.DoesNotContain(World.PopupsOf[Manager.Id], popup => popup.Type == PopupKind.FormRefreshTrial);
    }
}
