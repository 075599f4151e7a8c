namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the coach, who improves players with cards. Managers collect these cards, and each one adds points to a skill.
/// </summary>
public sealed class CoachTests : ManagerTests
{
    void AddFieldingCard(int level) => AddCard("fielding", "fielding", level);

    /// <summary>Adds twelve cards for fielding, of all levels.</summary>
    void AddTwelveFieldingCards()
    {
        for (int i = 0; i < 12; i++)
            AddFieldingCard(level: 1 + i % 5);
    }

    void AddCard(string skill, string type, int level) =>
        ChangeWorld(() =>
            World.CoachCardTable.Add(
                new()
                {
                    ManagerId = Manager.Id,
                    SkillType = skill,
                    Type = type,
                    Level = level,
                }
            )
        );

    /// <summary>Returns the page with the player whom the coach suggests.</summary>
    PersonalCoachData GetPage() => Game.Send(ApiHelper.GetPersonalCoachPage(isInTutorial: false, isFirstTime: false));

    PersonalCoachData GetPage(int player) => Game.Send(ApiHelper.GetPersonalCoachPlayer(player));

    static SkillProgress FieldingOn(PersonalCoachData page) => page.Skills.Find(skill => skill.SkillKey == "fielding")!;

    static ApiRequest<CoachingResult> UseCards(int player, params IEnumerable<CoachCardDetails> cards) =>
        ApiHelper.UseCoachCards(player, [.. cards.Select(card => card.Id)]);

    /// <summary>The game calculates in advance what the selected cards will do, and the server must do the same.</summary>
    [Fact]
    public void Coach_cards_improve_a_skill_as_much_as_the_game_has_predicted()
    {
        AddTwelveFieldingCards();
        var page = GetPage();
        var cards = page.CoachCards.Take(3).ToList();
        var before = FieldingOn(page);
        var prediction = CoachingCalculator.AddPoints(before, cards.Sum(card => card.CoachPoints));

        Game.ExpectSuccess(UseCards(page.Player.Id, cards));

        var after = FieldingOn(GetPage(page.Player.Id));
        Assert.NotEqual(before.CurrentLevelName, after.CurrentLevelName);
        Assert.Equal(prediction.CurrentLevelName, after.CurrentLevelName);
        Assert.Equal(prediction.PointsGained, after.PointsGained);
    }

    /// <summary>
    /// Managers collect cards, with which the coach improves a player's skills. Using them costs money.
    /// </summary>
    [Fact]
    public void Coach_cards_cost_what_the_page_shows()
    {
        AddTwelveFieldingCards();
        var page = GetPage();
        var cards = page.CoachCards.Take(3).ToList();
        long price = CoachingCalculator.CalculateCost(FieldingOn(page), cards.Select(card => card.CoachPoints));
        long moneyBefore = OwnClub.Money;

        Game.ExpectSuccess(UseCards(page.Player.Id, cards));

        Assert.True(price > 0);
        Assert.Equal(moneyBefore - price, OwnClub.Money);
    }

    [Fact]
    public void Used_coach_cards_are_counted_and_disappear()
    {
        AddTwelveFieldingCards();
        var page = GetPage();

        Game.ExpectSuccess(UseCards(page.Player.Id, page.CoachCards.Take(3)));

        var pageAfter = GetPage(page.Player.Id);
        Assert.Equal(3, FieldingOn(pageAfter).CardsUsed);
        Assert.Equal(12 - 3, pageAfter.CoachCards.Count);
    }

    /// <summary>A player of 23 can take five cards for each skill, and one of 24 only four.</summary>
    [Fact]
    public void Coach_page_shows_no_more_used_cards_than_allowed_after_a_birthday()
    {
        AddTwelveFieldingCards();
        var page = GetPage();
        SetAge(page.Player.Id, years: 23);
        Game.ExpectSuccess(UseCards(page.Player.Id, page.CoachCards.Take(5)));

        SetAge(page.Player.Id, years: 24);

        var fielding = FieldingOn(GetPage(page.Player.Id));
        Assert.Equal((4, 4), (fielding.CardsUsed, fielding.MaxCards));
    }

    void SetAge(int player, int years) =>
        ChangeWorld(() =>
            World.Cricketers.Edit(World.Cricketers[player]).BornAt =
                World.Now - years * Core.Player.DaysAYear * (long)WorldClock.Day
        );

    [Fact]
    public void List_of_players_for_a_coach_card_shows_how_many_cards_each_can_use()
    {
        AddTwelveFieldingCards();
        int card = GetPage().CoachCards[0].Id;

        var players = Game.Send(ApiHelper.GetPlayersForCoachCard(card)).EligiblePlayers;

        Assert.NotEmpty(players);
        Assert.All(players, player => Assert.Equal(FieldingOn(GetPage(player.Id)).MaxCards, player.CoachCardCount));
    }

    /// <summary>Otherwise, managers could live off improving and selling players.</summary>
    [Fact]
    public void Player_has_to_prove_himself_before_other_clubs_pay_for_what_the_coach_has_taught_him()
    {
        var batsman = World.PlayersOf(OwnClub).MaxBy(Ratings.Batting)!;
        AddCard("batting_seam", "batting_seam", level: 5);
        long worthBefore = Ratings.Worth(batsman, World.Now);
        long priceBefore = World.MarketPrices.PriceOf(batsman);

        Game.ExpectSuccess(UseCards(batsman.Id, GetPage(batsman.Id).CoachCards));

        Assert.True(Ratings.Worth(batsman, World.Now) > worthBefore);
        Assert.Equal(priceBefore, World.MarketPrices.PriceOf(batsman));
    }

    /// <summary>Other clubs don't pay for fielding, so it doesn't change what they offer.</summary>
    [Fact]
    public void Bargain_who_has_learnt_to_field_does_not_have_to_prove_himself_anew()
    {
        AddFieldingCard(level: 5);
        var player = World.PlayersOf(OwnClub)[0];
        ChangeWorld(() => World.MarketPrices.RecordPurchase(player, paid: 0));
        ChangeWorld(() => World.Cricketers.Edit(player).Season.Matches += 30);

        Game.ExpectSuccess(UseCards(player.Id, GetPage(player.Id).CoachCards));

        Assert.Contains("after 24 more league matches", World.MarketPrices.WhyLower(player));
    }

    [Fact]
    public void Coach_card_can_be_used_only_once()
    {
        AddTwelveFieldingCards();
        var page = GetPage();
        var card = page.CoachCards[0];

        Game.ExpectSuccess(UseCards(page.Player.Id, card));
        Game.ExpectRefusal(UseCards(page.Player.Id, card));
    }

    [Fact]
    public void Coach_card_cannot_improve_players_of_other_clubs()
    {
        AddFieldingCard(level: 1);
        var card = GetPage().CoachCards[0];
        int otherClubsPlayer = World.Clubs.First(club => club.Id != Manager.ClubId).PlayerIds[0];

        Game.ExpectRefusal(UseCards(otherClubsPlayer, card));

        Assert.Single(GetPage().CoachCards);
    }

    /// <summary>In a season, a player can use at most five cards for the same skill.</summary>
    [Fact]
    public void Coach_refuses_to_use_twelve_cards_for_one_skill()
    {
        AddTwelveFieldingCards();
        var page = GetPage();

        Game.ExpectRefusal(UseCards(page.Player.Id, page.CoachCards));

        Assert.Equal(12, GetPage(page.Player.Id).CoachCards.Count);
    }

    /// <summary>
    /// Adds a small and a large card for fielding, and opens the page with a player who needs only one more point for
    /// perfect fielding.
    /// </summary>
    PersonalCoachData OpenPageWithAlmostPerfectFielder()
    {
        const int OnePointShort = SkillScale.Max * SkillPoints.PerLevel - 1;
        AddFieldingCard(level: 1);
        AddFieldingCard(level: 5);
        int player = GetPage().Player.Id;
        ChangeWorld(() =>
            Skill.Find("fielding").SetPoints(World.Cricketers.Edit(World.Cricketers[player]), OnePointShort)
        );
        return GetPage(player);
    }

    /// <summary>A card costs nothing if the skill is already perfect when its turn comes.</summary>
    [Fact]
    public void Coach_card_is_free_after_another_one_has_made_the_skill_perfect()
    {
        var page = OpenPageWithAlmostPerfectFielder();
        var smallCard = page.CoachCards.MinBy(card => card.CoachPoints)!;
        var largeCard = page.CoachCards.MaxBy(card => card.CoachPoints)!;
        long priceOfLargeCard = CoachingCalculator.CalculateCost(FieldingOn(page), [largeCard.CoachPoints]);
        long moneyBefore = OwnClub.Money;

        Game.ExpectSuccess(UseCards(page.Player.Id, largeCard, smallCard));

        Assert.Equal(moneyBefore - priceOfLargeCard, OwnClub.Money);
    }

    /// <summary>Adds two cards that improve only spinners, or only seamers.</summary>
    void AddBowlingCards(bool forSpinners)
    {
        string type = forSpinners ? "spin" : "seam";
        AddCard(SkillKey.BowlingMain, type, level: 3);
        AddCard(SkillKey.BowlingVariation, type, level: 3);
    }

    Cricketer GetSuggestedPlayer() => World.Cricketers[GetPage().Player.Id];

    /// <summary>The page suggests the player whom the manager's coach cards would help most.</summary>
    [Fact]
    public void Coach_page_suggests_a_bowler_for_bowling_cards_rather_than_a_better_batsman()
    {
        AddBowlingCards(forSpinners: true);
        var batsman = World.PlayersOf(OwnClub).First(player => Squads.RoleOf(player) == Role.Batsman);

        ChangeWorld(() =>
        {
            World.Cricketers.Edit(batsman).BattingSeam = SkillPoints.Max;
            batsman.BowlingStyle = "Off break"; // he could use the cards too
        });

        var suggestedPlayer = GetSuggestedPlayer();
        Assert.Equal(Role.Bowler, Squads.RoleOf(suggestedPlayer));
        Assert.True(suggestedPlayer.Spins); // the cards don't improve seamers
    }

    /// <summary>There is no point in coaching a player who hardly ever plays.</summary>
    [Fact]
    public void Coach_page_no_longer_suggests_a_bowler_who_is_too_weak_for_the_eleven()
    {
        AddBowlingCards(forSpinners: true);
        var bowler = GetSuggestedPlayer();

        ChangeWorld(() => World.Cricketers.Edit(bowler).ScaleSkills(.1f));

        Assert.NotEqual(bowler, GetSuggestedPlayer());
        Assert.Equal(Role.Bowler, Squads.RoleOf(GetSuggestedPlayer()));
    }

    /// <summary>The page suggests the player whom the manager's coach cards would help most.</summary>
    [Fact]
    public void Coach_page_suggests_no_player_who_is_for_sale()
    {
        AddBowlingCards(forSpinners: false);
        int firstSuggestion = GetPage().Player.Id;

        Game.ExpectSuccess(ApiHelper.StartAuction(firstSuggestion, sellingPrice: 50_000, hours: 24));

        Assert.NotEqual(firstSuggestion, GetPage().Player.Id);
    }
}
