using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class MatchPromptTests
{
    ScreenDriver driver = new(new SampleMatch(roulette: false));

    Match Match => Client.Match;
    MatchClient Client => driver.Match();

    [Fact]
    public void Match_follows_the_managers_choices_of_innings_openers_and_tactics()
    {
        driver.Tap("Heads");
        driver.See("You have won the toss");
        driver.Tap("Bat");
        bool isSeamer = Match.CurrentBowler!.BowlerType == "Seam";
        driver.See(isSeamer ? "v seam" : "v spin");
        driver.DontSee(isSeamer ? "v spin" : "v seam");
        driver.Tap("Quill");
        driver.Tap("Mehra");
        driver.See("this over");
        driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
        driver.Tap("Attack");
        driver.Tap("Powerplay");
        driver.See("7.7 stars against");
        driver.Tap("Attack this over");
        driver.WaitUntil(() => Match.Events.Any(step => step.IsBall()));

        Assert.True(Match.FirstInnings.IsPowerplay);
        Assert.True(Match.FirstInnings.IsHomeTeam);
        var openers = Match.BatsmenAtCrease();
        Assert.Equal("Tobias Quill", openers.Single(record => record.BattingPosition == 1).PlayerName);
        Assert.All(openers, record => Assert.Equal(Aggression.Aggressive, record.AggressionLevel));
    }

    [Fact]
    public void Strongest_batsman_is_marked_by_his_strength_against_the_current_bowler()
    {
        var specialist = Match.HomeTeamPlayers[3];
        specialist.BattingVsSeamStars = 12;
        specialist.BattingVsSpinStars = 12;
        driver.Tap("Heads");
        driver.Tap("Bat");
        driver.WaitUntil(() => driver.Screen.FindDeep<PlayerTile>() != null);
        Assert.Equal(
            specialist.Id,
            driver.Screen.DescendantsAndSelf().OfType<PlayerTile>().Single(tile => tile.IsBest).Player.Id
        );
    }

    [Fact]
    public void New_question_ignores_taps_until_it_has_settled()
    {
        driver.Tap("Heads");
        driver.Tap("Bat");
        driver.WaitUntil(() => driver.Screen.FindDeep<PlayerTile>() != null);
        driver.Wait(PromptPanel.IgnoreTapsSeconds - .1);
        var tile = driver.Screen.FindDeep<PlayerTile>()!;
        driver.Tap(tile);
        driver.Press(Key.Enter);
        Assert.Equal(0, tile.SelectionOrder);
        driver.Wait(.2);
        driver.Tap(tile);
        Assert.Equal(1, tile.SelectionOrder);
    }

    [Fact]
    public void Tap_on_a_question_that_times_out_does_not_reach_buttons_below()
    {
        driver.WaitUntil(() => driver.Screen.FindDeep<PowerplayToggle>() is { IsVisible: true });
        driver.Wait(1);
        var place = driver.Screen.FindDeep<PowerplayToggle>()!.ScreenArea;
        int chosen = Client.AggressionLevel;
        driver.WaitUntil(() => driver.Screen.FindDeep<PowerplayToggle>() == null);
        driver.Tap(new SKPoint(place.MidX, place.MidY));
        Assert.Equal(chosen, Client.AggressionLevel);
        driver.Wait(1);
        driver.Tap(new SKPoint(place.MidX, place.MidY));
        Assert.NotEqual(chosen, Client.AggressionLevel);
    }

    [Fact]
    public void Enter_key_alone_selects_two_openers()
    {
        driver.Tap("Heads");
        driver.Tap("Bat");
        driver.WaitUntil(() => driver.Screen.FindDeep<PlayersPanel>() != null);
        // three presses select two players, because the first one only shows the focus ring
        for (int i = 0; i < 3; i++)
        {
            driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
            driver.Press(Key.Enter);
        }
        // the match goes on at once, long before the time for the answer is up
        driver.Wait(1);
        Assert.Equal(2, Match.BatsmenAtCrease().Count());
        driver.See("this over");
    }

    [Fact]
    public void Enter_key_keeps_what_was_chosen_with_the_mouse()
    {
        driver.Tap("Heads");
        driver.Tap("Bat");
        driver.WaitUntil(() => driver.Screen.FindDeep<PlayersPanel>() != null);
        driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
        driver.Tap(driver.Screen.FindDeep<PlayerTile>()!);
        driver.Press(Key.Enter);
        driver.Press(Key.Enter);
        driver.WaitUntil(() => driver.Screen.FindDeep<AggressionPanel>() != null);
        driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
        driver.Tap(driver.Screen.FindDeep<PowerplayToggle>()!);
        driver.Press(Key.Enter);
        driver.Wait(1);
        Assert.Null(driver.Screen.FindDeep<AggressionPanel>());
        Assert.True(Match.GetCurrentInnings().IsPowerplay);
    }

    [Fact]
    public void Advised_aggression_level_is_accepted_with_one_key_press()
    {
        driver.WaitUntil(() => driver.Screen.FindDeep<AggressionPanel>() != null);
        int advised = AggressionAdvice.For(Match);
        driver.See("Suggested");
        driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
        driver.Press(Key.Space);
        driver.WaitUntil(() => Match.Events.Any(step => step.IsBall()));
        Assert.Equal(advised, Client.AggressionLevel);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Newcomers_get_more_time_to_choose_an_aggression_level(bool isNewcomer)
    {
        Client.Game.Manager.LeagueQualificationPending = isNewcomer;
        Client.Game.Manager.HasCompletedTutorial = true;
        Client.MatchData.FiveOverMatchCount = 1;
        driver.WaitUntil(() => driver.Screen.FindDeep<AggressionPanel>() != null);
        driver.Wait(10);
        Assert.Equal(isNewcomer, driver.Screen.FindDeep<AggressionPanel>() != null);
    }

    [Fact]
    public void Space_key_accepts_the_chosen_level_wherever_the_focus_was()
    {
        driver.WaitUntil(() => driver.Screen.FindDeep<AggressionPanel>() != null);
        int advised = AggressionAdvice.For(Match);
        driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
        driver.Press(Key.Tab, shift: true);
        driver.Press(Key.Right);
        driver.Press(Key.Space);
        driver.WaitUntil(() => Match.Events.Any(step => step.IsBall()));
        Assert.True(Client.AggressionLevel > advised);
    }

    [Fact]
    public void Enter_key_accepts_the_aggression_level_after_the_up_arrow()
    {
        driver.Tap("Heads");
        driver.Tap("Bat");
        driver.WaitUntil(() => driver.Screen.FindDeep<AggressionPanel>() != null);
        driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
        driver.Press(Key.Up);
        driver.Press(Key.Right);
        driver.Press(Key.Enter);
        driver.Wait(1);
        Assert.Null(driver.Screen.FindDeep<AggressionPanel>());
    }

    [Theory]
    [InlineData("Bat")]
    [InlineData("Bowl")]
    public void Keys_stay_in_a_question_and_do_not_pause_the_match_afterwards(string first)
    {
        driver.Tap("Heads");
        driver.Tap(first);
        driver.WaitUntil(() => driver.Screen.FindDeep<AggressionPanel>() != null);
        driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
        driver.Press(Key.Down);
        driver.Press(Key.Down);
        Assert.True(driver.Screen.FindDeep<AggressionPanel>()!.Contains(driver.Screen.Focus.Node));
        driver.WaitUntil(() => driver.Screen.FindDeep<AggressionPanel>() == null);
        driver.Press(Key.Tab, shift: true);
        driver.Press(Key.Enter);
        Assert.False(Client.Speed.IsPaused);
        driver.Press(Key.Right);
        Assert.IsType<AggressionButton>(driver.Screen.Focus.Node);
    }

    [Fact]
    public void Enter_key_resumes_a_paused_match()
    {
        driver.WaitUntil(() => Match.Events.Any(step => step.IsBall()));
        driver.Tap(driver.Screen.FindDeep<MatchButtons>()!.PauseButton);
        Assert.True(Client.Speed.IsPaused);
        driver.Press(Key.Enter, command: true);
        driver.Press(Key.Enter);
        Assert.False(Client.Speed.IsPaused);
    }

    [Theory]
    [
        InlineData("PauseButton", "PauseOverlay"),
        InlineData("PauseButton", "PauseButton"),
        InlineData("TimeScale"),
        InlineData("ScoreCards", "CloseButton")
    ]
    public void Enter_key_returns_to_the_question_after_clicks_on_match_buttons(params string[] pressed)
    {
        driver.See("Heads");
        driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
        foreach (string name in pressed)
        {
            driver.Tap(driver.Screen.FindDeep<Pressable>(button => button.IsVisible && button.Name == name)!);
            driver.Wait(.6);
        }
        driver.Press(Key.Enter);
        Assert.True(driver.Screen.Focus is { IsFromKeyboard: true, Node: AnswerButton });
        driver.Press(Key.Enter);
        driver.See("You called heads");
    }

    [Fact]
    public void Aggression_level_chosen_between_balls_is_kept_in_later_overs()
    {
        driver.WaitUntil(() => Match.Events.Any(step => step.IsBall()));
        Assert.NotEqual(Aggression.Defensive, Client.AggressionLevel);
        driver.Tap("Play safe");
        Assert.Equal(Aggression.Defensive, Client.AggressionLevel);
        Assert.Equal(Aggression.Defensive, Match.Striker!.AggressionLevel);

        // the aggression level stays the same when a new batsman comes in or a new over begins, even if the assistant
        // recommends another
        Assert.Equal(
            Aggression.Defensive,
            PromptFactory
                .CreateDefaultAnswer(Client, new() { EventType = "SELECT_AGGRESSION" })!
                .GetFloat("batsman_1_aggression", -1)
        );
        driver.WaitUntil(() => Match.GetCurrentInnings().TotalBalls > 6);
        Assert.Equal(Aggression.Defensive, Client.AggressionLevel);
    }

    [Fact]
    public void First_match_waits_at_the_toss_and_can_be_left()
    {
        var page = SampleMatch.Page();
        page.FiveOverMatchCount = 0;
        driver = new(new SampleMatch(roulette: false) { Data = page });
        driver.See("Call the toss");
        driver.Wait(60);
        driver.See("Call the toss");
        driver.Press(Key.Escape);
        driver.Tap("Yes");
        driver.WaitUntil(() => driver.Screen.FindDeep<MatchView>() == null);
    }

    [Fact]
    public void First_match_waits_for_the_manager_only_before_the_first_over()
    {
        var page = SampleMatch.Page();
        page.FiveOverMatchCount = 0;
        driver = new(new SampleMatch(roulette: false) { Data = page });
        driver.Tap("Heads");
        driver.Tap("Bat");
        driver.See("this over");
        driver.Wait(60);
        Assert.Equal(0, Match.FirstInnings.TotalBalls);
        driver.Tap("this over");
        driver.WaitUntil(() => Match.FirstInnings.TotalBalls > 12);
    }

    [Fact]
    public void Questions_can_be_answered_with_the_keyboard_alone()
    {
        driver.See("Call the toss");
        Choose();
        Choose();
        driver.See("What will you do first?");
        Choose();
        driver.See("Press to select openers");
        Choose();
        driver.Press(Key.Right);
        driver.Press(Key.Enter);
        driver.See("this over");
        Choose();
        driver.WaitUntil(() => Match.Events.Any(step => step.IsBall()));
        Assert.True(Match.FirstInnings.IsHomeTeam);
        Assert.Equal(["Arjun Mehra", "Ilse Brandt"], Match.BatsmenAtCrease().Select(record => record.PlayerName));

        void Choose()
        {
            driver.Wait(PromptPanel.IgnoreTapsSeconds + .1);
            driver.Press(Key.Enter);
        }
    }

    [Fact]
    public void Answering_a_question_resumes_a_paused_match()
    {
        driver.See("Call the toss");
        driver.Wait(1);
        driver.Tap(driver.Screen.FindDeep<MatchButtons>()!.PauseButton);
        Assert.Equal(0, driver.Screen.Time.Scale);
        driver.Tap("Heads");
        driver.See("What will you do first?");
    }

    [Fact]
    public async Task Team_must_be_complete_to_confirm_and_is_offered_again_later()
    {
        driver.See("Call the toss");
        var all = Match.HomeTeamPlayers.ConvertAll(player => player.Id);
        var answer = Ask(all[..5]);
        driver.Tap("Done");
        driver.See("Add 1 player");
        driver.ScrollTo(Match.HomeTeamPlayers[5].Name);
        driver.Tap(Match.HomeTeamPlayers[5].Name);
        driver.See("Selected: 6");
        driver.Tap("Done");
        driver.WaitUntil(() => answer.IsCompleted);
        Assert.Equal(all, (await answer)!.GetIntList("plaxing_xi_player_ids"));

        // the page selects the team that the manager chose last time, but the proposed team plays if the time runs out
        answer = Ask(all[1..]);
        driver.See("Selected: 6");
        driver.WaitUntil(() => answer.IsCompleted);
        Assert.Equal(all[1..], (await answer)!.GetIntList("plaxing_xi_player_ids"));

        Task<NamedValues?> Ask(List<int> proposed)
        {
            Task<NamedValues?> answer = null!;
            driver.Screen.RunGuarded(() =>
                Client.RootView.Run(() =>
                    answer = Client.Ask(
                        new()
                        {
                            EventType = "PLAYING_11_SELECTION",
                            TimeAllocated = 10,
                            DefaultChoice = NamedValues.CreateFromOneIntList("default_player_ids", proposed),
                        }
                    )
                )
            );
            return answer;
        }
    }

    [Fact]
    public void Selected_batsmen_and_bowlers_are_the_ones_who_play()
    {
        var chosen = new List<int>();
        PlayersPanel? answeredPanel = null;
        driver.WaitUntil(() => driver.Screen.FindDeep<MatchView>() != null);
        for (int seconds = 0; Match.WinnerTeamId == 0; seconds++)
        {
            Assert.True(seconds < 1500, "The match is stuck");
            driver.Wait(1);
            if (driver.Screen.FindDeep<SkipRestPanel>() != null)
                driver.TryTap("Play on");
            if (driver.Screen.FindDeep<PlayersPanel>() is not { } panel || panel == answeredPanel)
                continue;
            answeredPanel = panel;
            // selects the last players on the list, who are never proposed
            foreach (
                var tile in panel
                    .DescendantsAndSelf()
                    .OfType<PlayerTile>()
                    .Reverse()
                    .Take(Match.GetCurrentInnings() is { IsHomeTeam: true, TotalBalls: 0 } ? 2 : 1)
                    .ToArray()
            )
            {
                chosen.Add(tile.Player.Id);
                driver.Screen.RunGuarded(tile.Press);
            }
        }

        var played = Match
            .Events.Where(step => step.EventType == (Innings(step).IsHomeTeam ? "new_batsman" : "new_bowler"))
            .Select(step => step.EventType == "new_bowler" ? step.BowlerId : step.BatsmanId);
        Assert.Equal(chosen, played);
        Assert.True(chosen.Count >= 7);

        MatchInnings Innings(MatchEvent step) => step.InningsNumber == 2 ? Match.SecondInnings : Match.FirstInnings;
    }

    [Fact]
    public void Computer_opponent_calls_the_toss_within_three_seconds()
    {
        var game = TestGames.Create();
        var page = SampleMatch.Page();
        page.Seed = 6;
        page.FiveOverMatchCount = 5;
        driver = new(game);
        driver.Screen.RunGuarded(() => SampleMatch.Open(game, page));
        driver.See("They're calling the toss");
        double callingSince = driver.Screen.Time.Now;
        driver.See("They called");
        Assert.InRange(driver.Screen.Time.Now - callingSince, 1, 3);
    }
}
