namespace Vantrel.Server.Tests;

/// <summary>Tests which six players a club sends into five-over matches.</summary>
public sealed class FiveOverSidesTests : ManagerTests
{
    Club Club => OwnClub;

    [Fact]
    public void Player_who_overtakes_one_of_the_chosen_six_is_suggested_once()
    {
        List<int> six = World.FiveOverSides.Of(Club).ConvertAll(player => player.Id);
        Game.Send(ApiHelper.SaveFiveOverLineup(six));
        Assert.Null(Advice());
        var trained = World.Cricketers[Club.PlayerIds.Except(six).First()];
        int before = trained.BattingSeam;
        Bat(SkillPoints.Max / 2);
        string replaced = World.FiveOverSides.ReplaceableBy(trained, Club)!.Name;
        string advice = $"{trained.Name} could replace {replaced} in your six";
        Assert.Equal(advice, Advice()!.Title);
        var squad = Game.Send(ApiHelper.GetFiveOverLineup());
        Assert.Equal((advice, trained.Id), (squad.Advice, squad.MissingPlayerId));
        Assert.Null(Advice());
        // opening this page must not count as a change of the manager's data: on two devices, it would make each of
        // them reload the page again and again
        Assert.False(Game.Send(ApiHelper.GetFiveOverLineup()).HasChangedOwnData);

        // the player is suggested only once, even if he gets weaker, is left out of the saved six, and then improves
        // again
        Bat(before);
        Game.Send(ApiHelper.SaveFiveOverLineup(six));
        Bat(SkillPoints.Max / 2);
        Assert.Null(Advice());

        void Bat(int skill) =>
            ChangeWorld(() => World.Cricketers.Edit(trained).BattingSeam = trained.BattingSpin = skill);
        DashboardTask? Advice() => Game.GetDashboard().Tasks.Find(task => task.PageName == PageNames.FiveOverLineup);
    }

    [Theory]
    [InlineData(12, false), InlineData(20, true)]
    public void All_rounder_is_replaced_only_by_a_player_who_strengthens_the_six(int stars, bool isReplaced)
    {
        ChangeWorld(() =>
        {
            foreach (var (i, player) in World.PlayersOf(Club).Index())
            {
                var (batting, bowling) = i switch
                {
                    < 3 => (12, 1),
                    < 5 => (1, 13),
                    5 => (9, 9),
                    6 => (1, stars),
                    _ => (1, 1),
                };
                World.Cricketers.Edit(player).Experience = 0;
                (player.BattingSeam, player.BowlingMain) = (player.BattingSpin, player.BowlingVariation) = (
                    batting * 1000,
                    bowling * 1000
                );
            }
        });
        var squad = World.PlayersOf(Club);
        Game.Send(ApiHelper.SaveFiveOverLineup([.. squad.Take(FiveOverSides.Size).Select(player => player.Id)]));
        Assert.Equal(isReplaced ? squad[5] : null, World.FiveOverSides.ReplaceableBy(squad[6], Club));
    }

    /// <summary>
    /// The new player replaces the one whose departure leaves the strongest side. If no exchange makes the side
    /// stronger, he replaces nobody.
    /// </summary>
    [Theory]
    [InlineData(3, 13, 4), InlineData(11, 10, null)]
    public void New_player_in_the_six_replaces_the_one_who_contributes_least(int batting, int bowling, int? replaced)
    {
        ChangeWorld(() =>
        {
            foreach (var (i, player) in World.PlayersOf(Club).Index())
            {
                var (bats, bowls) = i switch
                {
                    < 3 => (13, 1),
                    3 => (1, 14),
                    4 => (3, 12),
                    5 => (11, 12),
                    6 => (batting, bowling),
                    _ => (1, 1),
                };
                World.Cricketers.Edit(player).Experience = 0;
                (player.BattingSeam, player.BowlingMain) = (player.BattingSpin, player.BowlingVariation) = (
                    bats * 1000,
                    bowls * 1000
                );
            }
        });
        var squad = World.PlayersOf(Club);
        Game.Send(ApiHelper.SaveFiveOverLineup([.. squad.Take(FiveOverSides.Size).Select(player => player.Id)]));
        Assert.Equal(replaced is { } place ? squad[place] : null, World.FiveOverSides.ReplaceableBy(squad[6], Club));
    }
}
