using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the warm-up cup, in which new managers play a quarter-final, a semi-final and a final.</summary>
public sealed class WarmUpPageTests : ClubTests
{
    /// <summary>The cup is open to managers who have played a match on the ladder.</summary>
    void WinQuarterFinal() =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOvers.Matches = 1;
            Manager.WarmUp.Won = 1;
        });

    /// <summary>
    /// Lets the manager win the quarter-final, and opens the cup's page, which explains the green pitch of the
    /// semi-final.
    /// </summary>
    void OpenSemiFinal()
    {
        WinQuarterFinal();
        Go(new ToWarmUpMatches());
        Driver.See("on this green pitch, seamers bowl better than usual");
        Driver.Tap("Press to continue");
    }

    Match BeginSemiFinal()
    {
        Driver.Tap("Play");
        Driver.WaitUntil(() => Game.Match is { Match.PitchType: not "" });
        return Game.Match!.Match;
    }

    /// <summary>After the quarter-final, the next round is the semi-final, which is played on a green pitch.</summary>
    [Fact]
    public void Newcomers_tasks_lead_to_the_next_round_of_the_warm_up_cup()
    {
        WinQuarterFinal();
        OpenTasks();

        Driver.Tap("Warm-up cup: play the semi-final");

        Driver.See("on this green pitch, seamers bowl better than usual");
    }

    /// <summary>Opens the tasks once the game knows that the warm-up cup is one of them.</summary>
    void OpenTasks()
    {
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.Data?.Tasks.Exists(task => task.PageName == PageNames.WarmUp) == true);
        Go(new ToTasks());
        Driver.Tap("Press to continue");
    }

    [Fact]
    public void Warm_up_semi_final_is_played_on_the_announced_green_pitch()
    {
        OpenSemiFinal();
        Driver.See("Green pitch");

        var match = BeginSemiFinal();

        Assert.Equal("Green pitch", match.PitchType);
    }

    [Fact]
    public void Opponent_in_the_warm_up_semi_final_is_as_strong_as_announced()
    {
        OpenSemiFinal();
        float announcedStars = Game.FindDeep<WarmUpView>()!.FindDeep<DisciplineRating>()!.Stars;

        var match = BeginSemiFinal();

        Assert.Equal(announcedStars, Rounding.ToWholeStars(match.AwayTeamBattingStrength));
    }

    [Fact]
    public void Winner_of_a_warm_up_match_gets_the_rewards()
    {
        long moneyBefore = Game.Manager.Money;
        OpenSemiFinal();
        OutclassOpponent();
        var match = BeginSemiFinal();

        PlayMatchUntil(() => Driver.Shows("Well played!"));
        Driver.See($"{match.HomeTeamName} won by");
        Driver.Tap("Continue");

        Driver.WaitUntil(() => Game.Manager.Money > moneyBefore);
    }

    /// <summary>Makes the manager's players far better than the opponent, who has already been chosen.</summary>
    void OutclassOpponent() =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).ScaleSkills(factor: 7);
        });

    /// <summary>A cup that has been won has no more matches, but the next league match may still need some.</summary>
    [Fact]
    public void Preparation_after_the_warm_up_final_continues_on_the_ladder()
    {
        var task = new MatchPreparationTask { Name = "PLAY", PageName = PageNames.FiveOverLadder };
        var summary = new MatchSummaryData
        {
            IsFiveOverMatch = true,
            Consequences = new() { PageName = PageNames.WarmUp },
            Preparation = new()
            {
                Progress = .66f,
                SecondsUntilMatch = 600,
                Tasks = [task],
            },
        };
        ChangeWorld(() => World.Managers.Edit(Manager).WarmUp.Won = WarmUpMatches.RoundCount);
        Go(new ToMatchSummary(Id: 1, Data: summary));

        Driver.Tap(task.Name);

        Driver.See("New opponents");
    }

    [Fact]
    public void Warm_up_cup_shows_all_rounds_won_before_any_other_news()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).WarmUp.Won = WarmUpMatches.RoundCount;
            World.Popups.Add(Manager, PopupKind.AuctionWon, OwnClub.PlayerIds[0]);
        });

        Go(new ToWarmUpMatches());
        Driver.See("All rounds won");
        Driver.Wait(2);
        Assert.False(Driver.Shows("He's yours!"));

        // other news waits until the manager presses any key
        Driver.Press(Key.Tab);
        Driver.See("He's yours!");
    }
}
