using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests what follows a league match that the club has won: the victory kit, and the tasks that prepare the next match.
/// </summary>
public sealed class LeagueMatchSummaryTests : MatchEndTests
{
    PreparationPanel? Preparation => Game.FindDeep<PreparationPanel>();

    /// <summary>
    /// Lets the club play in a league until it wins, and opens the home page, where news about the win appears.
    /// </summary>
    /// <returns>The ID of the match that was won.</returns>
    int WinInLeague()
    {
        const int MaxWaits = 90;
        JoinLeague();
        var kit = Send(ApiHelper.GetVictoryKit());
        for (int waits = 0; !kit.CanCollectKit; waits++)
        {
            Assert.True(waits < MaxWaits, "The club never wins");
            // advances in short steps, because after a longer absence the game would combine all news in one popup
            AdvanceWorld(TimeSpan.FromMinutes(5));
            kit = Send(ApiHelper.GetVictoryKit());
        }
        Go(new ToHome());
        Driver.WaitUntil(() => Game.IsCelebrating);
        return kit.MatchId;
    }

    /// <summary>
    /// Lets the club win in a league, and opens the summary of the match, from which the victory kit hasn't been taken.
    /// </summary>
    /// <returns>The ID of the match.</returns>
    int OpenSummaryOfWin()
    {
        int matchId = WinInLeague();
        CloseCelebrations();
        Go(new ToMatchSummary(matchId));
        Driver.See("Expires in");
        return matchId;
    }

    void CloseCelebrations() =>
        Driver.WaitUntil(() =>
        {
            if (Game.IsCelebrating)
                Driver.Press(Key.Escape);
            return !Game.HasNews && !Game.IsCelebrating;
        });

    /// <summary>After a win in the league, the manager can open a kit with rewards, once.</summary>
    [Fact]
    public void Victory_kit_can_be_opened_from_the_news_of_a_league_win()
    {
        WinInLeague();
        WaitForNewsOfWin();

        Driver.Tap("Open", () => Game.FindDeep<KitOpeningView>() != null);
        CloseCelebrations();

        // the home page is still open, and no longer offers the kit
        Assert.IsType<ToHome>(Game.Page!.Route);
        Driver.WaitUntil(() => Game.FindDeep<LeagueRankPanel>() is { VictoryKitButton.Active: false });
    }

    /// <summary>Waits for the news about the win, and closes the celebration of a new level that may come first.</summary>
    void WaitForNewsOfWin() =>
        Driver.WaitUntil(() =>
        {
            if (Driver.Shows("Level up!"))
                Driver.Press(Key.Escape);
            return Driver.Shows("win bonus");
        });

    /// <summary>After a win in the league, the manager can open a kit with rewards.</summary>
    [Fact]
    public void Victory_kit_can_be_opened_in_the_match_summary()
    {
        OpenSummaryOfWin();

        OpenVictoryKit();
        Driver.Press(Key.Escape); // skips the animation
        Driver.Tap("Great!");

        Driver.See("Kit claimed!");
    }

    void OpenVictoryKit()
    {
        Driver.Tap("Open");
        Driver.WaitUntil(() => Game.FindDeep<KitOpeningView>() != null);
    }

    [Fact]
    public void Victory_kit_contains_a_coach_card_and_money()
    {
        OpenSummaryOfWin();
        long moneyBefore = Game.Manager.Money;
        OpenVictoryKit();

        SkipToCoachCard();
        Driver.WaitUntil(ShowsCoachCard);

        SkipToNewBalance();
        Assert.True(Game.Manager.Money > moneyBefore);
        Driver.See(Format.Money(Game.Manager.Money));
    }

    /// <summary>A coach card bears the name of the skill that it improves.</summary>
    bool ShowsCoachCard() => PlayerSkill.All.Any(skill => Driver.Shows(skill.Name));

    void SkipToCoachCard() => Driver.Press(Key.Escape);

    void SkipToNewBalance() => Driver.Press(Key.Escape);

    [Fact]
    public void Summary_says_that_the_whole_team_has_gained_experience()
    {
        OpenSummaryOfWin();

        Driver.Tap("+15 experience");

        Driver.See("All the players who played in this match have gained experience.");
    }

    [Fact]
    public void Victory_kit_opened_elsewhere_is_shown_as_claimed()
    {
        int matchId = OpenSummaryOfWin();

        Send(ApiHelper.OpenVictoryKit(matchId));
        Driver.Tap("Open");

        Driver.See("Kit claimed!");
    }

    /// <summary>The summary lists tasks that prepare the next match. Each opens a page, and Escape leads back.</summary>
    [Fact]
    public void Summary_shows_that_the_lineup_was_saved_while_the_manager_was_training()
    {
        OpenSummaryOfWin();
        Driver.ScrollTo("TRAIN PLAYERS");
        Driver.Tap("TRAIN PLAYERS");
        Driver.WaitUntil(() => Game.Page?.Route is ToTraining);

        CompleteLineupTask();
        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => FindTask(PreparationTask.Lineup) is { IsDone: true });
    }

    void CompleteLineupTask() => ChangeWorld(() => World.Preparations.OnDefaultLineupSaved(Manager));

    /// <summary>Finds a task in the summary, or null while the summary isn't open.</summary>
    PreparationTile? FindTask(PreparationTask kind) => Preparation?.Tasks.Single(task => task.Kind == kind);

    /// <summary>The summary of a league match lists tasks that prepare the club for the next one.</summary>
    [Fact]
    public void Looking_at_the_lineup_completes_its_preparation_task()
    {
        SaveUsualLineup();
        OpenSummaryOfWin();

        LookAtLineup();

        Driver.WaitUntil(() => FindTask(PreparationTask.Lineup) is { IsDone: true });
    }

    /// <summary>Opens the line-up from the list of tasks, and comes back.</summary>
    void LookAtLineup()
    {
        Game.SeenHints.Add(LineupLessons.Lineup.Key); // otherwise, the assistant would explain the page first
        Driver.ScrollTo("CHECK LINE-UP");
        Driver.Tap("CHECK LINE-UP");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
        Driver.Settle();
        Driver.Press(Key.Escape);
    }

    void SaveUsualLineup()
    {
        var lineup = Send(ApiHelper.GetLineup(-1));
        ChangeWorld(() => World.Lineups.Save(OwnClub, 0, Lineups.Usual, lineup.BatFirstOrder, lineup.BowlFirstOrder));
    }

    [Fact]
    public void Back_key_skips_repeated_visits_to_a_match_and_its_summary()
    {
        OpenSummaryOfWin();
        Driver.Tap("View match");
        Driver.Tap("Summary");
        Driver.See("Victory kit");

        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => Game.Page?.Route is ToHome);
    }
}
