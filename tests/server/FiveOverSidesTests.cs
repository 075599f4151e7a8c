namespace Vantrel.Server.Tests;

/// <summary>Tests which six players a club sends into five-over matches.</summary>
public sealed class FiveOverSidesTests : ManagerTests
{
    Club Club => OwnClub;

    /// <summary>Saves a side of six players for the next five-over matches.</summary>
    void SaveSix(IEnumerable<int> players) => Game.ExpectSuccess(ApiHelper.SaveFiveOverLineup([.. players]));

    void SetBattingSkill(Cricketer player, int skill) =>
        ChangeWorld(() => World.Cricketers.Edit(player).BattingSeam = player.BattingSpin = skill);

    DashboardTask? GetAdvice() => Game.GetDashboard().Tasks.Find(task => task.PageName == PageNames.FiveOverLineup);

    /// <summary>Saves the best six players as the side, and returns another player of the club.</summary>
    Cricketer SaveBestSix()
    {
        var six = World.FiveOverSides.SideOf(Club).Select(player => player.Id).ToList();
        SaveSix(six);
        return World.Cricketers[Club.PlayerIds.Except(six).First()];
    }

    [Fact]
    public void Home_page_and_lineup_page_suggest_a_player_who_overtakes_one_of_the_six()
    {
        var reserve = SaveBestSix();
        Assert.Null(GetAdvice());

        SetBattingSkill(reserve, SkillPoints.Max / 2);

        string replaced = World.FiveOverSides.ReplaceableBy(reserve, Club)!.Name;
        string advice = $"{reserve.Name} could replace {replaced} in your six";
        Assert.Equal(advice, GetAdvice()!.Title);
        var page = Game.Send(ApiHelper.GetFiveOverLineup());
        Assert.Equal(advice, page.Advice);
        Assert.Equal(reserve.Id, page.MissingPlayerId);
    }

    [Fact]
    public void Player_is_suggested_for_the_six_only_until_the_manager_has_seen_it()
    {
        var reserve = SaveBestSix();
        int oldSkill = reserve.BattingSeam;
        SetBattingSkill(reserve, SkillPoints.Max / 2);
        Assert.NotNull(GetAdvice());

        Game.Send(ApiHelper.GetFiveOverLineup());
        Assert.Null(GetAdvice());

        // he isn't suggested again, even if he gets weaker, is left out once more, and then improves a second time
        SetBattingSkill(reserve, oldSkill);
        SaveBestSix();
        SetBattingSkill(reserve, SkillPoints.Max / 2);
        Assert.Null(GetAdvice());
    }

    /// <summary>
    /// If it did, a manager who has the page open on two devices would make each of them load it again and again.
    /// </summary>
    [Fact]
    public void Opening_the_page_of_the_six_does_not_count_as_a_change_of_the_managers_data()
    {
        SetBattingSkill(SaveBestSix(), SkillPoints.Max / 2);
        Game.Send(ApiHelper.GetFiveOverLineup());

        Assert.False(Game.Send(ApiHelper.GetFiveOverLineup()).HasChangedOwnData);
    }

    /// <summary>
    /// Sets the skills of the club's players, in thousands of points. The first six are the side, and the seventh is
    /// the newcomer. All others are weak.
    /// </summary>
    /// <returns>The squad.</returns>
    List<Cricketer> SaveSixWithSkills(params (int Batting, int Bowling)[] skills)
    {
        ChangeWorld(() =>
        {
            foreach (var (i, player) in World.PlayersOf(Club).Index())
            {
                var (batting, bowling) = i < skills.Length ? skills[i] : (1, 1);
                World.Cricketers.Edit(player).Experience = 0;
                player.BattingSeam = player.BattingSpin = batting * 1000;
                player.BowlingMain = player.BowlingVariation = bowling * 1000;
            }
        });
        var squad = World.PlayersOf(Club);
        SaveSix(squad.Take(FiveOverSides.Size).Select(player => player.Id));
        return squad;
    }

    [Theory]
    [InlineData(12, false)]
    [InlineData(20, true)]
    public void All_rounder_is_replaced_only_by_a_player_who_strengthens_the_six(int bowlingOfNewcomer, bool isReplaced)
    {
        var batsman = (12, 1);
        var bowler = (1, 13);
        var allRounder = (9, 9);
        var newcomer = (1, bowlingOfNewcomer);

        var squad = SaveSixWithSkills(batsman, batsman, batsman, bowler, bowler, allRounder, newcomer);

        var replaced = World.FiveOverSides.ReplaceableBy(squad[6], Club);
        Assert.Equal(isReplaced ? squad[5] : null, replaced);
    }

    /// <summary>
    /// The new player replaces the one whose departure leaves the strongest side. If no exchange makes the side
    /// stronger, he replaces nobody.
    /// </summary>
    [Theory]
    [InlineData(3, 13, true), InlineData(11, 10, false)]
    public void New_player_in_the_six_replaces_the_one_who_contributes_least(int batting, int bowling, bool isUseful)
    {
        var batsman = (13, 1);
        var goodBowler = (1, 14);
        var weakestBowler = (3, 12);
        var allRounder = (11, 12);
        var newcomer = (batting, bowling);

        var squad = SaveSixWithSkills(batsman, batsman, batsman, goodBowler, weakestBowler, allRounder, newcomer);

        var replaced = World.FiveOverSides.ReplaceableBy(squad[6], Club);
        Assert.Equal(isUseful ? squad[4] : null, replaced);
    }
}
