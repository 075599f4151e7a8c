/*
 * Checks whom a player from outside would push out of a club's six, and how the manager hears of
 * it. Each test combines a six saved through the game's own request with skills written straight
 * into the world, and then asks World.Sixes.WorseThan about somebody outside the six. The first
 * test also follows that answer to the dashboard and to the lineup page.
 */
namespace Vantrel.Server.Tests;

/// <summary>Who plays five overs for a club.</summary>
public sealed class SixesTests : ManagerTests
{
    Club Club => Own;

    [Fact]
    public void Whoever_gets_better_than_one_of_the_chosen_six_is_named_once()
    {
        List<int> six = World.Sixes.Of(Club).ConvertAll(player => player.Id);
        Game.Ask(ApiHelper.SaveF5Order(six));
        Assert.Null(Advice());
        var trained = World.Cricketers[Club.PlayerIds.Except(six).First()];
        int before = trained.BattingSeam;
        Bat(SkillPoints.Most / 2);
        string replaced = World.Sixes.WorseThan(trained, Club)!.Name;
        string advice = $"{trained.Name} could replace {replaced} in your six";
        Assert.Equal(advice, Advice()!.Title);
        var squad = Game.Ask(ApiHelper.F5SetOrder());
        Assert.Equal((advice, trained.Id), (squad.Advice, squad.Missed));
        // Loading the page was enough to clear the task from the dashboard, although the six is
        // still the same.
        Assert.Null(Advice());
        // else two machines with this page would have each other ask for ever
        Assert.False(Game.Ask(ApiHelper.F5SetOrder()).IsDeed);

        // he is out of form when they are chosen anew, and comes back
        Bat(before);
        // Saving the same six again must not forget who was named already, so his second rise
        // brings no advice.
        Game.Ask(ApiHelper.SaveF5Order(six));
        Bat(SkillPoints.Most / 2);
        Assert.Null(Advice());

        // Both batting skills get the same number, so Bat(before) also sets BattingSpin to the old
        // BattingSeam.
        void Bat(int skill) => Change(() => World.Cricketers.Change(trained).BattingSeam = trained.BattingSpin = skill);
        // Find returns null when no task leads to the lineup page, which the test reads as no
        // advice.
        DashboardUrgentTask? Advice() => Game.Dashboard().DashboardCounters.Find(task => task.PrefabPath == PageNames.F5Lineup);
    }

    [Theory]
    [InlineData(12, false), InlineData(20, true)]
    public void Nobody_takes_the_place_of_an_all_rounder_who_is_worth_more_to_the_six(int stars, bool takesIt)
    {
        Change(() =>
        {
            foreach (var (i, player) in World.PlayersOf(Club).Index())
            {
                // Places 0 to 5 form the six, and 6 is the newcomer. With 12 stars he outbowls the
                // all-rounder's 9, but his skills add up to 13 against 18, and nobody leaves. With
                // 20 they add up to 21, and the all-rounder goes.
                var (batting, bowling) = i switch { < 3 => (12, 1), < 5 => (1, 13), 5 => (9, 9), 6 => (1, stars), _ => (1, 1) };
                World.Cricketers.Change(player).Experience = 0;
                (player.BattingSeam, player.BowlingMain) = (player.BattingSpin, player.BowlingVariation) = (batting * 1000, bowling * 1000);
            }
        });
        var squad = World.PlayersOf(Club);
        Game.Ask(ApiHelper.SaveF5Order([.. squad.Take(Sixes.Size).Select(player => player.Id)]));
        Assert.Equal(takesIt ? squad[5] : null, World.Sixes.WorseThan(squad[6], Club));
    }

    /// <summary>Somebody who bats and bowls is better than the best bowler at all that he does less well.</summary>
    [Theory]
    [InlineData(3, 13, 4), InlineData(11, 10, null)]
    public void Who_comes_into_the_six_takes_the_place_of_the_one_who_helps_it_least(int batting, int bowling, int? leaves)
    {
        Change(() =>
        {
            foreach (var (i, player) in World.PlayersOf(Club).Index())
            {
                // The newcomer with 3 and 13 bats like place 4 and bowls one better, so that
                // player leaves. With 11 and 10 he bats like place 5 but bowls two worse, and
                // nobody leaves.
                var (bats, bowls) = i switch { < 3 => (13, 1), 3 => (1, 14), 4 => (3, 12), 5 => (11, 12), 6 => (batting, bowling), _ => (1, 1) };
                World.Cricketers.Change(player).Experience = 0;
                (player.BattingSeam, player.BowlingMain) = (player.BattingSpin, player.BowlingVariation) = (bats * 1000, bowls * 1000);
            }
        });
        var squad = World.PlayersOf(Club);
        Game.Ask(ApiHelper.SaveF5Order([.. squad.Take(Sixes.Size).Select(player => player.Id)]));
        Assert.Equal(leaves is { } place ? squad[place] : null, World.Sixes.WorseThan(squad[6], Club));
    }
}
