namespace Vantrel.Server.Tests;

/// <summary>Tests which six players a club sends into five-over matches.</summary>
public sealed class FiveOverSidesTests : ManagerTests
{
    Club Club => OwnClub;

    /// <summary>Saves a side of six players for the next five-over matches.</summary>
    void SaveSix(IEnumerable<int> players) => Game.ExpectSuccess(ApiHelper.SaveFiveOverLineup([.. players]));

    void SetBattingSkill(Cricketer player, int skill) =>
        ChangeWorld(() => World.Cricketers.Edit(player).BattingSeam = player.BattingSpin = skill);

    /// <summary>Makes a player better than one of the six.</summary>
    void Improve(Cricketer player) => SetBattingSkill(player, SkillPoints.Max / 2);

    /// <summary>Makes a player worse than all of the six.</summary>
    void Weaken(Cricketer player) => SetBattingSkill(player, 0);

    FiveOverLineupPage OpenLineupPage() => Game.Send(ApiHelper.GetFiveOverLineup());

    DashboardTask? GetAdvice() => Game.GetDashboard().Tasks.Find(task => task.PageName == PageNames.FiveOverLineup);

    /// <summary>Saves the best six players as the side.</summary>
    void SaveBestSix() => SaveSix(World.FiveOverSides.SideOf(Club).Select(player => player.Id));

    /// <summary>Finds a player who isn't one of the six.</summary>
    Cricketer FindReserve() => World.PlayersOf(Club).Except(World.FiveOverSides.SideOf(Club)).First();

    /// <summary>
    /// The manager chooses six players for five-over matches. The others may become better than one of these.
    /// </summary>
    [Fact]
    public void Home_page_and_lineup_page_suggest_a_player_who_overtakes_one_of_the_six()
    {
        SaveBestSix();
        var reserve = FindReserve();
        Assert.Null(GetAdvice());

        Improve(reserve);

        string replaced = World.FiveOverSides.ReplaceableBy(reserve, Club)!.Name;
        string advice = $"{reserve.Name} could replace {replaced} in your six";
        Assert.Equal(advice, GetAdvice()!.Title);
        var page = OpenLineupPage();
        Assert.Equal(advice, page.Advice);
        Assert.Equal(reserve.Id, page.MissingPlayerId);
    }

    /// <summary>The manager has chosen six players for five-over matches, and another becomes better than one.</summary>
    [Fact]
    public void Player_is_suggested_for_the_six_only_until_the_manager_has_seen_it()
    {
        SaveBestSix();
        Improve(FindReserve());
        Assert.NotNull(GetAdvice());

        OpenLineupPage();

        Assert.Null(GetAdvice());
    }

    /// <summary>The home page suggests a player only once, however often he becomes better than one of the six.</summary>
    [Fact]
    public void Player_is_not_suggested_again_for_the_six_when_he_improves_a_second_time()
    {
        SaveBestSix();
        var reserve = FindReserve();

        Improve(reserve);
        Assert.NotEqual("", OpenLineupPage().Advice);

        Weaken(reserve);
        Assert.Equal("", OpenLineupPage().Advice);

        Improve(reserve);
        Assert.Null(GetAdvice());
    }

    /// <summary>
    /// The game loads a page again whenever the manager's data change. If that changed them too, it would never stop.
    /// </summary>
    [Fact]
    public void Loading_the_lineup_page_again_does_not_change_the_managers_data()
    {
        SaveBestSix();
        Improve(FindReserve());
        OpenLineupPage(); // marks the suggestion of the improved player as seen

        var pageLoadedAgain = OpenLineupPage();

        Assert.False(pageLoadedAgain.HasChangedOwnData);
    }

    /// <summary>
    /// Saves a side whose players have the given skills, in thousands of points, and lets a newcomer join the club.
    /// </summary>
    /// <returns>The skills of the player whom the newcomer should replace in the side, or null if there is none.</returns>
    (int Batting, int Bowling)? FindReplaced(
        (int Batting, int Bowling) newcomer,
        params (int Batting, int Bowling)[] side
    )
    {
        (int, int) weak = (1, 1);
        var squad = World.PlayersOf(Club);
        ChangeWorld(() =>
        {
            foreach (var player in squad)
                SetSkills(player, weak);
            foreach (var (i, skills) in side.Index())
                SetSkills(squad[i], skills);
            SetSkills(squad[side.Length], newcomer);
        });
        SaveSix(squad.Take(side.Length).Select(player => player.Id));

        var replaced = World.FiveOverSides.ReplaceableBy(squad[side.Length], Club);
        return replaced == null ? null : side[squad.IndexOf(replaced)];
    }

    /// <summary>Sets a player's skills, in thousands of points. Experience, which would add to them, is removed.</summary>
    void SetSkills(Cricketer player, (int Batting, int Bowling) skills)
    {
        World.Cricketers.Edit(player).Experience = 0;
        player.BattingSeam = player.BattingSpin = skills.Batting * 1000;
        player.BowlingMain = player.BowlingVariation = skills.Bowling * 1000;
    }

    static readonly (int Batting, int Bowling) batsman = (12, 1);
    static readonly (int Batting, int Bowling) bowler = (1, 13);
    static readonly (int Batting, int Bowling) allRounder = (9, 9);

    /// <summary>
    /// An all-rounder bats and bowls, so he contributes more than a player who bowls a little better but can't bat.
    /// </summary>
    [Fact]
    public void All_rounder_in_the_six_is_not_replaced_by_a_bowler_who_is_only_a_little_better()
    {
        var newcomer = (Batting: 1, Bowling: 12);
        Assert.Null(FindReplaced(newcomer, batsman, batsman, batsman, bowler, bowler, allRounder));
    }

    [Fact]
    public void All_rounder_in_the_six_is_replaced_by_an_excellent_bowler()
    {
        var newcomer = (Batting: 1, Bowling: 20);
        Assert.Equal(allRounder, FindReplaced(newcomer, batsman, batsman, batsman, bowler, bowler, allRounder));
    }

    static readonly (int Batting, int Bowling)[] fiveStrongPlayers = [(13, 1), (13, 1), (13, 1), (1, 14), (11, 12)];

    /// <summary>The new player bowls a little better than one of the six, and bats as badly.</summary>
    [Fact]
    public void New_player_in_the_six_replaces_the_one_who_contributes_least()
    {
        var weakestPlayer = (Batting: 3, Bowling: 12);
        var newcomer = (Batting: 3, Bowling: 13);

        Assert.Equal(weakestPlayer, FindReplaced(newcomer, [.. fiveStrongPlayers, weakestPlayer]));
    }

    /// <summary>The new player bats worse than the batsmen of the six, and bowls worse than the others.</summary>
    [Fact]
    public void New_player_replaces_nobody_if_no_exchange_makes_the_six_stronger()
    {
        var bowler = (Batting: 3, Bowling: 12);
        var newcomer = (Batting: 11, Bowling: 10);

        Assert.Null(FindReplaced(newcomer, [.. fiveStrongPlayers, bowler]));
    }
}
