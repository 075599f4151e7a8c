namespace Vantrel.Server.Tests;

public sealed class CoachTests : ManagerTests
{
    PersonalCoachData Page(int player = 0) =>
        Game.Send(
            player == 0 ? ApiHelper.GetPersonalCoachPage(false, false) : ApiHelper.GetPersonalCoachPlayer(player)
        );

    ApiResponse Upgrade(int player, params int[] cards) => Game.Send(ApiHelper.UseCoachCards(player, [.. cards]));

    [Fact]
    public void Coach_cards_have_the_effect_and_the_cost_that_the_page_shows()
    {
        for (int i = 0; i < 12; i++)
            World.CoachCardTable.Add(
                new()
                {
                    ManagerId = Manager.Id,
                    SkillType = "fielding",
                    Type = "fielding",
                    Level = 1 + i % 5,
                }
            );
        World.Commit();
        var page = Page();
        int player = page.Player.Id;
        var cards = page.CoachCards.Take(3).ToList();
        Assert.All(Game.Send(ApiHelper.GetPlayersForCoachCard(cards[0].Id)).EligiblePlayers, one =>
            Assert.Equal(12, one.CoachCardCount)
        );
        var before = page.Skills.Find(skill => skill.SkillKey == "fielding")!;
        int points = cards.Sum(card => card.CoachPoints);
        var expected = CoachingCalculator.AddPoints(before, points);
        long money = OwnClub.Money;
        long cost = CoachingCalculator.Cost(before, cards.Select(card => card.CoachPoints));
        Assert.True(cost > 0 && expected.CurrentLevelName != before.CurrentLevelName);

        Assert.Equal("SUCCESS", Upgrade(player, [.. cards.Select(card => card.Id)]).Status);
        page = Page(player);
        var after = page.Skills.Find(skill => skill.SkillKey == "fielding")!;
        Assert.Equal((expected.CurrentLevelName, expected.PointsGained), (after.CurrentLevelName, after.PointsGained));
        Assert.Equal((9, 3), (page.CoachCards.Count, after.CardsUsed));
        Assert.Equal(money - cost, OwnClub.Money);

        // the server refuses used cards, players of other clubs, and more cards than a season allows
        Assert.Equal("ERROR", Upgrade(player, cards[0].Id).Status);
        Assert.Equal(
            "ERROR",
            Upgrade(World.Clubs.First(club => club.Id != Manager.ClubId).PlayerIds[0], page.CoachCards[0].Id).Status
        );
        Assert.Equal("ERROR", Upgrade(player, [.. page.CoachCards.Select(card => card.Id)]).Status);
        Assert.Equal(9, Page(player).CoachCards.Count);
    }

    /// <summary>
    /// Each selected card costs money for the points that the skill still needs. If the larger card is used first and
    /// completes the skill, the smaller one costs nothing.
    /// </summary>
    [Fact]
    public void Coach_cards_are_paid_for_in_the_order_in_which_they_were_selected()
    {
        for (int level = 1; level <= 5; level += 4)
            World.CoachCardTable.Add(
                new()
                {
                    ManagerId = Manager.Id,
                    SkillType = "fielding",
                    Type = "fielding",
                    Level = level,
                }
            );
        int player = Page().Player.Id;
        Skill
            .Find("fielding")
            .Set(World.Cricketers.Edit(World.Cricketers[player]), SkillScale.Max * SkillPoints.PerLevel - 1);
        World.Commit();
        var page = Page(player);
        var small = page.CoachCards.MinBy(card => card.CoachPoints)!;
        var large = page.CoachCards.MaxBy(card => card.CoachPoints)!;
        long cost = CoachingCalculator.Cost(
            page.Skills.Find(skill => skill.SkillKey == "fielding")!,
            [large.CoachPoints]
        );
        long money = OwnClub.Money;
        Assert.Equal("SUCCESS", Upgrade(player, large.Id, small.Id).Status);
        Assert.Equal(money - cost, OwnClub.Money);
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
        var reserve = World.Cricketers.Edit(bowlers[0]);
        reserve.BowlingMain =
            reserve.BowlingVariation =
            reserve.BattingSeam =
            reserve.BattingSpin =
            reserve.Fielding =
            reserve.Keeping =
                1000;
        foreach (string skill in new[] { SkillKey.BowlingMain, SkillKey.BowlingVariation })
            World.CoachCardTable.Add(
                new()
                {
                    ManagerId = Manager.Id,
                    SkillType = skill,
                    Type = star.Spins ? "spin" : "seam",
                    Level = 3,
                }
            );
        World.Commit();
        int best = Page().Player.Id;
        Assert.Contains(best, bowlers.Skip(1).Select(player => player.Id));
        // a player who is for sale isn't suggested
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.StartAuction(best, 50_000, 24)).Status);
        Assert.NotEqual(best, Page().Player.Id);
    }
}
