namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the coach, who improves players with cards. Managers collect these cards, and each one adds points to a skill.
/// </summary>
public sealed class CoachTests : ManagerTests
{
    void AddFieldingCard(int level) => AddCard("fielding", "fielding", level);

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
        const int CardCount = 12;
        const int UsedCount = 3;
        for (int i = 0; i < CardCount; i++)
            AddFieldingCard(level: 1 + i % 5);
        var page = GetPage();
        int player = page.Player.Id;
        var used = page.CoachCards.Take(UsedCount).ToList();
        var eligiblePlayers = Game.Send(ApiHelper.GetPlayersForCoachCard(used[0].Id)).EligiblePlayers;
        Assert.All(eligiblePlayers, one => Assert.Equal(CardCount, one.CoachCardCount));
        var before = FieldingOn(page);
        var expected = CoachingCalculator.AddPoints(before, used.Sum(card => card.CoachPoints));
        Assert.NotEqual(before.CurrentLevelName, expected.CurrentLevelName);
        long cost = CoachingCalculator.CalculateCost(before, used.Select(card => card.CoachPoints));
        Assert.True(cost > 0);
        long money = OwnClub.Money;

        Game.ExpectSuccess(UseCards(player, used));

        page = GetPage(player);
        var after = FieldingOn(page);
        Assert.Equal(expected.CurrentLevelName, after.CurrentLevelName);
        Assert.Equal(expected.PointsGained, after.PointsGained);
        Assert.Equal(UsedCount, after.CardsUsed);
        Assert.Equal(CardCount - UsedCount, page.CoachCards.Count);
        Assert.Equal(money - cost, OwnClub.Money);
    }

    [Fact]
    public void Coach_refuses_used_cards_players_of_other_clubs_and_too_many_cards()
    {
        const int CardCount = 12;
        for (int i = 0; i < CardCount; i++)
            AddFieldingCard(level: 1 + i % 5);
        var page = GetPage();
        int player = page.Player.Id;
        var used = page.CoachCards[0];
        Game.ExpectSuccess(UseCards(player, used));

        Game.ExpectRefusal(UseCards(player, used));
        int otherClubsPlayer = World.Clubs.First(club => club.Id != Manager.ClubId).PlayerIds[0];
        Game.ExpectRefusal(UseCards(otherClubsPlayer, page.CoachCards[1]));
        // a season allows fewer cards for a skill
        Game.ExpectRefusal(UseCards(player, page.CoachCards.Skip(1)));

        Assert.Equal(CardCount - 1, GetPage(player).CoachCards.Count);
    }

    /// <summary>
    /// Each selected card costs money for the points that the skill still needs. If the larger card is used first and
    /// completes the skill, the smaller one costs nothing.
    /// </summary>
    [Fact]
    public void Coach_cards_are_paid_for_in_the_order_in_which_they_were_selected()
    {
        AddFieldingCard(level: 1);
        AddFieldingCard(level: 5);
        int player = GetPage().Player.Id;
        const int AlmostComplete = SkillScale.Max * SkillPoints.PerLevel - 1;
        ChangeWorld(() =>
            Skill.Find("fielding").SetPoints(World.Cricketers.Edit(World.Cricketers[player]), AlmostComplete)
        );
        var page = GetPage(player);
        var small = page.CoachCards.MinBy(card => card.CoachPoints)!;
        var large = page.CoachCards.MaxBy(card => card.CoachPoints)!;
        long costOfLarge = CoachingCalculator.CalculateCost(FieldingOn(page), [large.CoachPoints]);
        long money = OwnClub.Money;

        Game.ExpectSuccess(UseCards(player, large, small));

        Assert.Equal(money - costOfLarge, OwnClub.Money);
    }

    [Fact]
    public void Coach_page_suggests_a_regular_bowler_for_a_bowling_card()
    {
        var star = World.PlayersOf(OwnClub).MaxBy(Ratings.SkillIndex)!;
        Assert.Equal(Role.Batsman, Squads.RoleOf(star));
        var bowlers = World
            .PlayersOf(OwnClub)
            .Where(player => player.Spins == star.Spins && Squads.RoleOf(player) == Role.Bowler)
            .OrderBy(Ratings.Bowling)
            .ToList();
        // the weakest bowler is too weak for the eleven
        ChangeWorld(() =>
        {
            var reserve = World.Cricketers.Edit(bowlers[0]);
            reserve.BowlingMain =
                reserve.BowlingVariation =
                reserve.BattingSeam =
                reserve.BattingSpin =
                reserve.Fielding =
                reserve.Keeping =
                    1000;
        });
        foreach (string skill in new[] { SkillKey.BowlingMain, SkillKey.BowlingVariation })
            AddCard(skill, star.Spins ? "spin" : "seam", level: 3);

        int suggested = GetPage().Player.Id;

        var regularBowlers = bowlers.Skip(1).Select(player => player.Id);
        Assert.Contains(suggested, regularBowlers);

        // a player who is for sale isn't suggested
        Game.ExpectSuccess(ApiHelper.StartAuction(suggested, 50_000, 24));
        Assert.NotEqual(suggested, GetPage().Player.Id);
    }
}
