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

    /// <summary>Managers collect cards, with which the coach improves a player's skills.</summary>
    [Fact]
    public void Coach_cards_have_the_effect_that_the_page_shows()
    {
        AddTwelveFieldingCards();
        var page = GetPage();
        var cards = page.CoachCards.Take(3).ToList();
        var preview = CoachingCalculator.AddPoints(FieldingOn(page), cards.Sum(card => card.CoachPoints));

        Game.ExpectSuccess(UseCards(page.Player.Id, cards));

        var fielding = FieldingOn(GetPage(page.Player.Id));
        Assert.NotEqual(FieldingOn(page).CurrentLevelName, fielding.CurrentLevelName);
        Assert.Equal(preview.CurrentLevelName, fielding.CurrentLevelName);
        Assert.Equal(preview.PointsGained, fielding.PointsGained);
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

    [Fact]
    public void List_of_players_for_a_coach_card_shows_how_many_cards_each_can_use()
    {
        AddTwelveFieldingCards();
        int card = GetPage().CoachCards[0].Id;

        var players = Game.Send(ApiHelper.GetPlayersForCoachCard(card)).EligiblePlayers;

        Assert.NotEmpty(players);
        Assert.All(players, player => Assert.Equal(12, player.CoachCardCount));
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

    /// <summary>In a season, a player can use at most ten cards for the same skill.</summary>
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

    /// <summary>
    /// Each selected card costs money for the points that the skill still needs. If the larger card is used first and
    /// completes the skill, the smaller one costs nothing.
    /// </summary>
    [Fact]
    public void Coach_cards_are_paid_for_in_the_order_in_which_they_were_selected()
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

    List<Cricketer> FindBowlers(bool areSpinners) =>
        [
            .. World
                .PlayersOf(OwnClub)
                .Where(player => player.Spins == areSpinners && Squads.RoleOf(player) == Role.Bowler),
        ];

    [Fact]
    public void Coach_page_suggests_a_bowler_for_bowling_cards_rather_than_the_best_player()
    {
        var bestPlayer = World.PlayersOf(OwnClub).MaxBy(Ratings.SkillIndex)!;
        Assert.Equal(Role.Batsman, Squads.RoleOf(bestPlayer));

        AddBowlingCards(forSpinners: bestPlayer.Spins); // so he could use them too

        var bowlers = FindBowlers(areSpinners: bestPlayer.Spins);
        Assert.Contains(GetPage().Player.Id, bowlers.Select(player => player.Id));
    }

    /// <summary>There is no point in coaching a player who hardly ever plays.</summary>
    [Fact]
    public void Coach_page_suggests_no_bowler_who_is_too_weak_for_the_eleven()
    {
        var spinners = FindBowlers(areSpinners: true);
        var reserve = spinners.MinBy(Ratings.Bowling)!;
        ChangeWorld(() => World.Cricketers.Edit(reserve).ScaleSkills(.1f));

        AddBowlingCards(forSpinners: true);

        Assert.Contains(GetPage().Player.Id, spinners.Except([reserve]).Select(player => player.Id));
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
