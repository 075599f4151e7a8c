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
    PersonalCoachData GetPage() => Game.Send(ApiHelper.GetPersonalCoachPage(false, false));

    PersonalCoachData GetPage(int player) => Game.Send(ApiHelper.GetPersonalCoachPlayer(player));

    static SkillProgress FieldingOn(PersonalCoachData page) => page.Skills.Find(skill => skill.SkillKey == "fielding")!;

    static ApiRequest<CoachingResult> UseCards(int player, params IEnumerable<CoachCardDetails> cards) =>
        ApiHelper.UseCoachCards(player, [.. cards.Select(card => card.Id)]);

    [Fact]
    public void Coach_cards_have_the_effect_and_the_cost_that_the_page_shows()
    {
        AddTwelveFieldingCards();
        var pageBefore = GetPage();
        var fieldingBefore = FieldingOn(pageBefore);
        var cards = pageBefore.CoachCards.Take(3).ToList();
        var preview = CoachingCalculator.AddPoints(fieldingBefore, cards.Sum(card => card.CoachPoints));
        long price = CoachingCalculator.CalculateCost(fieldingBefore, cards.Select(card => card.CoachPoints));
        long moneyBefore = OwnClub.Money;

        Game.ExpectSuccess(UseCards(pageBefore.Player.Id, cards));

        var pageAfter = GetPage(pageBefore.Player.Id);
        var fieldingAfter = FieldingOn(pageAfter);
        Assert.NotEqual(fieldingBefore.CurrentLevelName, fieldingAfter.CurrentLevelName);
        Assert.Equal(preview.CurrentLevelName, fieldingAfter.CurrentLevelName);
        Assert.Equal(preview.PointsGained, fieldingAfter.PointsGained);
        Assert.Equal(3, fieldingAfter.CardsUsed);
        Assert.Equal(12 - 3, pageAfter.CoachCards.Count);
        Assert.True(price > 0);
        Assert.Equal(moneyBefore - price, OwnClub.Money);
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
    public void Coach_refuses_used_cards_players_of_other_clubs_and_too_many_cards()
    {
        AddTwelveFieldingCards();
        var page = GetPage();
        int player = page.Player.Id;
        int otherClubsPlayer = World.Clubs.First(club => club.Id != Manager.ClubId).PlayerIds[0];
        var usedCard = page.CoachCards[0];
        var unusedCards = page.CoachCards.Skip(1).ToList();
        Game.ExpectSuccess(UseCards(player, usedCard));

        Game.ExpectRefusal(UseCards(player, usedCard));
        Game.ExpectRefusal(UseCards(otherClubsPlayer, unusedCards[0]));
        // a season allows fewer cards for a skill
        Game.ExpectRefusal(UseCards(player, unusedCards));

        Assert.Equal(unusedCards.Count, GetPage(player).CoachCards.Count);
    }

    /// <summary>
    /// Each selected card costs money for the points that the skill still needs. If the larger card is used first and
    /// completes the skill, the smaller one costs nothing.
    /// </summary>
    [Fact]
    public void Coach_cards_are_paid_for_in_the_order_in_which_they_were_selected()
    {
        const int OnePointShort = SkillScale.Max * SkillPoints.PerLevel - 1;
        AddFieldingCard(level: 1);
        AddFieldingCard(level: 5);
        int player = GetPage().Player.Id;
        ChangeWorld(() =>
            Skill.Find("fielding").SetPoints(World.Cricketers.Edit(World.Cricketers[player]), OnePointShort)
        );
        var page = GetPage(player);
        var smallCard = page.CoachCards.MinBy(card => card.CoachPoints)!;
        var largeCard = page.CoachCards.MaxBy(card => card.CoachPoints)!;
        long priceOfLargeCard = CoachingCalculator.CalculateCost(FieldingOn(page), [largeCard.CoachPoints]);
        long moneyBefore = OwnClub.Money;

        Game.ExpectSuccess(UseCards(player, largeCard, smallCard));

        Assert.Equal(moneyBefore - priceOfLargeCard, OwnClub.Money);
    }

    /// <summary>Adds two cards that improve only spinners, or only seamers.</summary>
    void AddBowlingCards(bool forSpinners)
    {
        string type = forSpinners ? "spin" : "seam";
        AddCard(SkillKey.BowlingMain, type, level: 3);
        AddCard(SkillKey.BowlingVariation, type, level: 3);
    }

    /// <summary>Neither the best player, who is a batsman, nor a bowler who doesn't get into the eleven.</summary>
    [Fact]
    public void Coach_page_suggests_a_regular_bowler_for_a_bowling_card()
    {
        var bestPlayer = World.PlayersOf(OwnClub).MaxBy(Ratings.SkillIndex)!;
        Assert.Equal(Role.Batsman, Squads.RoleOf(bestPlayer));
        var bowlers = World
            .PlayersOf(OwnClub)
            .Where(player => player.Spins == bestPlayer.Spins && Squads.RoleOf(player) == Role.Bowler)
            .OrderBy(Ratings.Bowling)
            .ToList();
        var reserve = bowlers[0];
        ChangeWorld(() => World.Cricketers.Edit(reserve).ScaleSkills(.1f));
        AddBowlingCards(forSpinners: bestPlayer.Spins);

        int suggested = GetPage().Player.Id;

        Assert.Contains(suggested, bowlers.Except([reserve]).Select(player => player.Id));
    }

    [Fact]
    public void Coach_page_suggests_no_player_who_is_for_sale()
    {
        AddBowlingCards(forSpinners: false);
        int firstSuggestion = GetPage().Player.Id;

        Game.ExpectSuccess(ApiHelper.StartAuction(firstSuggestion, 50_000, 24));

        Assert.NotEqual(firstSuggestion, GetPage().Player.Id);
    }
}
