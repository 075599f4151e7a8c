using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>What a new manager gets on his first day, from his first win to the day's kit.</summary>
public sealed class FirstDayTests : MatchEndTests
{
    [Fact]
    public void A_first_day_ends_with_a_kit_and_all_that_was_won_is_in_the_club()
    {
        Play.See("Play now");
        Open(MatchOutcome.Won);
        Play.Tap("Collect all");
        Play.See("Play More");

        Play.Tap(Game.FindDeep<MatchSummaryView>()!.HomeButton);
        Play.See("Well done!");
        Play.Press(Key.Enter);
        Play.DontSee("Well done!");
        Play.Screen.Guarded(() => Game.Go(new ToDailyQuest()));
        Play.See($"{Goals.FullKit} more balls fill it");
        Play.Wait(.6);
        Play.Tap(Game.FindDeep<DailyQuestView>()!.Match.CollectButton);
        Play.Until(() => Manager.Goals.Points == Goals.PointsOfMatchGoal);
        Play.Tap(Game.FindDeep<DailyQuestView>()!.SetLineup);
        // he has no league match yet: his six count as well
        Play.See("Select 6 players");
        Play.Wait(.5);
        Play.Tap("Save");
        Play.Until(() => World.Deeds.Today(Manager).Of(Deeds.SetLineup) > 0);
        Play.Screen.Guarded(() => Game.Go(new ToDailyQuest()));
        Play.See("Well played!");
        Play.Wait(.6);
        Play.Tap("+20");
        Play.See("Full to the brim!");
        Play.Tap("Open");
        Play.Tap("Collect");

        // card after card
        Play.Until(() =>
        {
            Play.Press(Key.Space);
            return Play.Says("All yours!");
        });
        int cards = World.CoachCards.Of(Manager).Count;
        Assert.InRange(cards, 3, 4);
        Play.Tap("Great!");
        Play.Tap("Let's Go!");
        Play.See("Personal coach");

        // the day's power-up
        Play.Screen.Guarded(() => Game.Go(new ToPowerUps()));
        Play.Tap("Open one");
        Play.See("You have found");
        var club = World.Clubs[Manager.ClubId];
        Assert.Equal((0, club.Money, (double)Manager.Glintcoins), (Game.CurrentUserData!.PowerupsLeft, Game.CurrentUserData.CurrentBalance, Game.CurrentUserData.Credits));
    }
}
