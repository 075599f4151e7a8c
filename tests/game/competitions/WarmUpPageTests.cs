using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the warm-up cup, in which new managers play a quarter-final, a semi-final and a final.</summary>
public sealed class WarmUpPageTests : ClubTests
{
    [Fact]
    public void Newcomer_is_guided_into_the_next_warm_up_round_and_wins_it()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOvers.Matches = 1;
            Manager.WarmUp.Won = 1;
        });
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.Data?.Tasks.Exists(task => task.PageName == PageNames.WarmUp) == true);

        Go(new ToTasks());
        Driver.Tap("Press to continue");
        Driver.Tap("Warm-up cup: play the semi-final");
        Driver.See("on this green pitch, seamers bowl better than usual");
        Driver.Tap("Press to continue");
        Driver.Tap("Play");
        Driver.WaitUntil(() => Game.Match is { Match.PitchType: "Green pitch" });
        var match = Game.Match!.Match;

        // the page behind the match shows the same batting strength as the match
        Driver.See("Match day");
        string battingStars = $"{Rounding.ToWholeStars(match.HomeTeamBattingStrength)}";
        Assert.Contains(ScreenText.ReadAll(Driver.Screen), text => text.Text == battingStars);

        PlayMatchUntil(() => Driver.Shows("Well played!"));
        Driver.See($"{match.HomeTeamName} won by");
        Driver.Tap("Continue");
        Driver.See("Collect all");
    }

    [Fact]
    public void Warm_up_cup_shows_all_rounds_won_before_any_other_news()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).WarmUp.Won = 3;
            World.Popups.Add(Manager, PopupKind.AuctionWon, OwnClub.PlayerIds[0]);
        });

        Go(new ToWarmUpMatches());
        Driver.See("All rounds won");
        Driver.Wait(2);
        Assert.False(Driver.Shows("He's yours!"));

        Driver.Press(Key.Tab);
        Driver.See("He's yours!");
    }
}
