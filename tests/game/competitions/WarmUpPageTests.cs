using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class WarmUpPageTests : ClubTests
{
    const int MaxMatchSeconds = 15 * 60;

    [Fact]
    public void Newcomer_is_guided_into_the_next_warm_up_round_and_wins_it()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOvers.Matches = 1;
            Manager.WarmUp.Won = 1;
        });
        Go(new ToHome());
        Driver.WaitUntil(() =>
            Game.Home.Data is { } home && home.Tasks.Exists(task => task.PageName == Core.PageNames.WarmUp)
        );
        Go(new ToTasks());
        Driver.Tap("Press to continue");
        Driver.Tap("Warm-up cup: play the semi-final");
        Driver.See("on this green pitch, seamers bowl better than usual");
        Driver.Tap("Press to continue");
        Driver.Tap("Play");
        Driver.WaitUntil(() => Game.Match is { Match.PitchType: "Green pitch" });
        var client = Game.Match!;
        Driver.See("Match day");
        // the page shows the same batting strength as the match
        Assert.Contains(ScreenText.ReadAll(Driver.Screen), seen =>
            seen.Text == $"{Core.Rounding.ToWholeStars(client.Match.HomeTeamBattingStrength)}"
        );
        client.Speed.Factor = 2;
        for (int seconds = 0; !Driver.Shows("Well played!"); seconds++)
        {
            Assert.True(seconds < MaxMatchSeconds, "The match is stuck");
            Driver.Wait(1);
            Clock.Advance(TimeSpan.FromSeconds(1));
            Driver.AnswerPrompt();
        }
        Driver.See($"{client.Match.HomeTeamName} won by");
        Driver.Tap("Continue");
        Driver.See("Collect all");
    }

    [Fact]
    public void Warm_up_cup_shows_all_rounds_won_before_any_other_news()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).WarmUp.Won = 3;
            World.Popups.Add(Manager, Core.PopupKind.AuctionWon, OwnClub.PlayerIds[0]);
        });
        Go(new ToWarmUpMatches());
        Driver.See("All rounds won");
        Driver.Wait(2);
        Assert.False(Driver.Shows("He's yours!"));
        Driver.Press(Key.Tab);
        Driver.See("He's yours!");
    }
}
