using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the questions that a five-over match asks the manager, and how they are answered.</summary>
public class MatchPromptTests
{
    /// <summary>Part of the text on the button that confirms the tactics, such as "Attack this over".</summary>
    const string ConfirmTactics = "this over";

    ScreenDriver driver = new(new SampleMatch(roulette: false));

    Match Match => Client.Match;
    MatchClient Client => driver.Match();
    AggressionPanel? AggressionPanel => driver.Screen.FindDeep<AggressionPanel>();

    /// <summary>Wins the toss, and chooses to bat. The next question is about the openers.</summary>
    void BatFirst() => AnswerToss("Bat");

    /// <summary>Wins the toss, and chooses whether to bat or to bowl first.</summary>
    void AnswerToss(string innings)
    {
        driver.Tap("Heads");
        driver.See("You have won the toss");
        driver.Tap(innings);
    }

    void WaitForFirstBall() => driver.WaitUntil(() => Match.Events.Any(step => step.IsBall()));

    /// <summary>Starts again, with the first match that the manager has ever played.</summary>
    void OpenFirstMatch()
    {
        var page = SampleMatch.CreatePage();
        page.FiveOverMatchCount = 0;
        driver = new(new SampleMatch(roulette: false) { Data = page });
    }

    /// <summary>The openers are the two batsmen who go in first.</summary>
    [Fact]
    public void Team_that_chooses_to_bat_begins_with_the_selected_openers()
    {
        BatFirst();

        driver.Tap("Quill");
        driver.Tap("Mehra");
        WaitForFirstBall();

        Assert.True(Match.FirstInnings.IsHomeTeam);
        var openers = Match.BatsmenAtCrease().OrderBy(record => record.BattingPosition);
        Assert.Equal(["Tobias Quill", "Arjun Mehra"], openers.Select(record => record.PlayerName));
    }

    /// <summary>In one over of each innings, the powerplay, the batting side can score more easily.</summary>
    [Fact]
    public void Batsmen_follow_the_tactics_that_the_manager_has_chosen_for_the_over()
    {
        BatFirst();
        driver.WaitForPrompt<AggressionPanel>();

        driver.Tap("Attack");
        driver.Tap("Powerplay");
        // confirms both
        driver.Tap("Attack this over");
        WaitForFirstBall();

        Assert.True(Match.FirstInnings.IsPowerplay);
        var aggressionLevels = Match.BatsmenAtCrease().Select(record => record.AggressionLevel);
        Assert.Equal([Aggression.Aggressive, Aggression.Aggressive], aggressionLevels);
    }

    /// <summary>A side that hasn't taken its powerplay gets it in the last over. The manager can't refuse it.</summary>
    [Fact]
    public void Powerplay_that_is_left_for_the_last_over_is_already_chosen()
    {
        BatFirst();
        driver.WaitUntil(() => Match.BallsLeft == Match.BallsPerOver);
        driver.WaitForPrompt<AggressionPanel>();
        var powerplay = driver.Screen.FindDeep<PowerplayToggle>()!;

        driver.Tap(powerplay);

        Assert.True(powerplay.IsOn);
    }

    /// <summary>
    /// The question compares the batsman with the bowler. A powerplay strengthens the batsman by one star.
    /// </summary>
    [Fact]
    public void Question_about_tactics_includes_the_star_from_the_powerplay()
    {
        BatFirst();
        driver.Tap("Quill");
        driver.Tap("Mehra");
        driver.WaitForPrompt<AggressionPanel>();

        driver.Tap("Attack");
        driver.Tap("Powerplay");

        driver.See("7.7 stars against");
    }

    /// <summary>Seamers bowl fast, and spinners slowly. A batsman may be better against one of them.</summary>
    [Theory]
    [InlineData("Right-arm fast", "v seam", "v spin")]
    [InlineData("Off break", "v spin", "v seam")]
    public void Batsmen_are_listed_with_their_strength_against_the_bowlers_style(
        string bowlingStyle,
        string shownStrength,
        string hiddenStrength
    )
    {
        Match.AwayTeamPlayers.ForEach(player => player.BowlingStyle = bowlingStyle);

        BatFirst();

        driver.See(shownStrength);
        Assert.False(driver.Shows(hiddenStrength));
    }

    [Fact]
    public void Batsman_who_is_strongest_against_the_current_bowler_is_marked()
    {
        var specialist = Match.HomeTeamPlayers[3];
        // the opening bowler may be a seamer or a spinner
        specialist.BattingVsSeamStars = 12;
        specialist.BattingVsSpinStars = 12;

        BatFirst();
        driver.WaitUntil(() => driver.Screen.FindDeep<PlayerTile>() != null);

        var bestTile = driver.Screen.DescendantsAndSelf().OfType<PlayerTile>().Single(tile => tile.IsBest);
        Assert.Equal(specialist.Id, bestTile.Player.Id);
    }

    [Fact]
    public void New_question_ignores_taps_until_it_has_settled()
    {
        BatFirst();
        driver.WaitUntil(() => driver.Screen.FindDeep<PlayerTile>() != null);
        var tile = driver.Screen.FindDeep<PlayerTile>()!;

        const float Margin = .1f;
        driver.Wait(PromptPanel.IgnoreTapsSeconds - Margin);
        driver.Tap(tile);
        driver.Press(Key.Enter);
        Assert.Equal(0, tile.SelectionOrder);

        driver.Wait(2 * Margin);
        driver.Tap(tile);
        Assert.Equal(1, tile.SelectionOrder);
    }

    /// <summary>The question's powerplay button covers an aggression level, which the manager can choose later.</summary>
    [Fact]
    public void Tap_on_a_question_that_times_out_does_not_reach_buttons_below()
    {
        var placeOfBothButtons = WaitForPowerplayButton();
        int initialLevel = Client.AggressionLevel;

        driver.WaitUntil(() => driver.Screen.FindDeep<PowerplayToggle>() == null); // the time is up
        driver.Tap(placeOfBothButtons);
        Assert.Equal(initialLevel, Client.AggressionLevel);

        driver.Settle();
        driver.Tap(placeOfBothButtons); // this tap is meant for the aggression level
        Assert.NotEqual(initialLevel, Client.AggressionLevel);
    }

    /// <summary>Waits for the question with the powerplay button, and returns the place of the button.</summary>
    SKPoint WaitForPowerplayButton()
    {
        driver.WaitUntil(() => driver.Screen.FindDeep<PowerplayToggle>() is { IsVisible: true });
        driver.Settle();
        var button = driver.Screen.FindDeep<PowerplayToggle>()!.ScreenArea;
        return new(button.MidX, button.MidY);
    }

    /// <summary>The openers are the two batsmen who go in first.</summary>
    [Fact]
    public void Enter_key_alone_selects_two_openers()
    {
        BatFirst();
        driver.WaitForPrompt<PlayersPanel>();

        // the first press only shows the focus, and each of the others selects a player
        PressEnter();
        PressEnter();
        PressEnter();

        // the match goes on at once, long before the time for the answer is up
        driver.Wait(1);
        Assert.Equal(2, Match.BatsmenAtCrease().Count());
        driver.See(ConfirmTactics);
    }

    /// <summary>The openers are the two batsmen who go in first. The match goes on when both are selected.</summary>
    [Fact]
    public void Enter_key_adds_the_second_opener_to_the_one_chosen_with_the_mouse()
    {
        BatFirst();
        var question = driver.WaitForPrompt<PlayersPanel>();
        var players = question.DescendantsAndSelf().OfType<PlayerTile>().Select(tile => tile.Player.Id).ToList();
        driver.Tap(driver.Screen.FindDeep<PlayerTile>()!);

        driver.Press(Key.Enter); // shows the focus, which is on the next player
        driver.Press(Key.Enter); // selects him
        driver.WaitForPrompt<AggressionPanel>();

        Assert.Equal(players.Take(2), Match.BatsmenAtCrease().Select(record => record.PlayerId));
    }

    [Fact]
    public void Enter_key_confirms_the_powerplay_chosen_with_the_mouse()
    {
        BatFirst();
        driver.WaitForPrompt<AggressionPanel>();
        driver.Tap(driver.Screen.FindDeep<PowerplayToggle>()!);

        driver.Press(Key.Enter);
        driver.Settle();

        Assert.Null(AggressionPanel);
        Assert.True(Match.GetCurrentInnings().IsPowerplay);
    }

    /// <summary>
    /// The aggression level says how much risk the team takes. The match suggests one before each over.
    /// </summary>
    [Fact]
    public void Advised_aggression_level_is_accepted_with_one_key_press()
    {
        driver.WaitForPrompt<AggressionPanel>();
        int advisedLevel = AggressionAdvice.For(Match);
        driver.See("Suggested");

        driver.Press(Key.Space);
        WaitForFirstBall();

        Assert.Equal(advisedLevel, Client.AggressionLevel);
    }

    /// <summary>Newcomers haven't qualified for a league yet, and need time to read about the levels.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Newcomers_get_more_time_to_choose_an_aggression_level(bool isNewcomer)
    {
        const int UsualSeconds = 10;
        Client.Game.Manager.LeagueQualificationPending = isNewcomer;
        // during the tutorial and the first match, there is no time limit at all
        Client.Game.Manager.HasCompletedTutorial = true;
        Client.MatchData.FiveOverMatchCount = 1;
        driver.WaitUntil(() => AggressionPanel != null);

        driver.Wait(UsualSeconds);

        bool hasTimeLeft = AggressionPanel != null;
        Assert.Equal(isNewcomer, hasTimeLeft);
    }

    /// <summary>Shift and Tab move the focus to another part of the question, but the other keys still do the same.</summary>
    [Fact]
    public void Arrow_and_Space_keys_choose_an_aggression_level_wherever_the_focus_is()
    {
        driver.WaitForPrompt<AggressionPanel>();
        int advisedLevel = AggressionAdvice.For(Match);
        var initialFocus = driver.Screen.Focus.Node;
        driver.Press(Key.Tab, shift: true);
        Assert.NotSame(initialFocus, driver.Screen.Focus.Node);

        driver.Press(Key.Right); // a higher level
        driver.Press(Key.Space); // accepts it
        WaitForFirstBall();

        Assert.True(Client.AggressionLevel > advisedLevel);
    }

    [Fact]
    public void Enter_key_accepts_the_aggression_level_after_the_up_arrow()
    {
        BatFirst();
        driver.WaitForPrompt<AggressionPanel>();

        driver.PressInTurn(Key.Up, Key.Right, Key.Enter);
        driver.Settle();

        Assert.Null(AggressionPanel);
    }

    [Theory, InlineData("Bat"), InlineData("Bowl")]
    public void Arrow_keys_do_not_leave_a_question(string innings)
    {
        AnswerToss(innings);
        driver.WaitForPrompt<AggressionPanel>();

        driver.PressInTurn(Key.Down, Key.Down);

        Assert.True(AggressionPanel!.Contains(driver.Screen.Focus.Node));
    }

    /// <summary>A manager who answers too late must not press one of the match's buttons by mistake.</summary>
    [Theory, InlineData("Bat"), InlineData("Bowl")]
    public void Keys_pressed_after_a_question_do_not_pause_the_match(string innings)
    {
        AnswerToss(innings);
        MissTimeLimitWhileChoosing();

        driver.Press(Key.Tab, shift: true);
        driver.Press(Key.Enter);

        Assert.False(Client.Speed.IsPaused);
    }

    /// <summary>Between the balls, the manager can change how much risk the team takes.</summary>
    [Theory, InlineData("Bat"), InlineData("Bowl")]
    public void Arrow_key_focuses_the_aggression_levels_after_a_question(string innings)
    {
        AnswerToss(innings);
        MissTimeLimitWhileChoosing();

        driver.Press(Key.Right);

        Assert.IsType<AggressionButton>(driver.Screen.Focus.Node);
    }

    /// <summary>Uses the keys in the question about the tactics, until it closes because the time is up.</summary>
    void MissTimeLimitWhileChoosing()
    {
        driver.WaitForPrompt<AggressionPanel>();
        driver.PressInTurn(Key.Down, Key.Down);
        driver.WaitUntil(() => AggressionPanel == null);
    }

    [Fact]
    public void Enter_key_resumes_a_paused_match()
    {
        PauseAfterFirstBall();

        driver.Press(Key.Enter);

        Assert.False(Client.Speed.IsPaused);
    }

    /// <summary>Together with the Control key, Enter presses the main button of a page. A match has none.</summary>
    [Fact]
    public void Control_and_Enter_do_not_resume_a_paused_match()
    {
        PauseAfterFirstBall();

        driver.Press(Key.Enter, command: true);

        Assert.True(Client.Speed.IsPaused);
    }

    void PauseAfterFirstBall()
    {
        WaitForFirstBall();
        driver.Tap(driver.Screen.FindDeep<MatchButtons>()!.PauseButton);
        Assert.True(Client.Speed.IsPaused);
    }

    public enum Distraction
    {
        PauseAndResume,
        PauseAndClickOnGround,
        ReadScorecards,
        ChangeSpeed,
    }

    /// <summary>A click elsewhere takes the keyboard focus from the question, here the one about the toss of a coin.</summary>
    [Theory]
    [InlineData(Distraction.PauseAndResume)]
    [InlineData(Distraction.PauseAndClickOnGround)]
    [InlineData(Distraction.ReadScorecards)]
    [InlineData(Distraction.ChangeSpeed)]
    public void Enter_key_returns_to_the_question_after_clicks_on_match_buttons(Distraction distraction)
    {
        driver.See("Heads");
        driver.LetPromptSettle();
        ClickMatchButtons(distraction);

        driver.Press(Key.Enter); // brings the focus back
        Assert.IsType<AnswerButton>(driver.Screen.Focus.Node);
        Assert.True(driver.Screen.Focus.IsFromKeyboard);

        driver.Press(Key.Enter); // presses the button
        driver.See("You called heads");
    }

    void ClickMatchButtons(Distraction distraction)
    {
        string[] buttons = distraction switch
        {
            Distraction.PauseAndResume => ["PauseButton", "PauseButton"],
            Distraction.PauseAndClickOnGround => ["PauseButton", "PauseOverlay"],
            Distraction.ReadScorecards => ["ScoreCards", "CloseButton"],
            _ => ["TimeScale"],
        };
        foreach (string name in buttons)
            ClickMatchButton(name);
    }

    void ClickMatchButton(string name)
    {
        driver.Tap(driver.Screen.FindDeep<Pressable>(button => button.IsVisible && button.Name == name)!);
        driver.Wait(.6);
    }

    /// <summary>The aggression level says how much risk the batsmen take.</summary>
    [Fact]
    public void Aggression_level_chosen_between_balls_is_kept_in_later_overs()
    {
        WaitForFirstBall();
        Assert.NotEqual(Aggression.Defensive, Client.AggressionLevel);

        driver.Tap("Play safe");
        Assert.Equal(Aggression.Defensive, Client.AggressionLevel);
        Assert.Equal(Aggression.Defensive, Match.Striker!.AggressionLevel);

        driver.WaitUntil(() => Match.GetCurrentInnings().TotalBalls > Match.BallsPerOver);
        Assert.Equal(Aggression.Defensive, Client.AggressionLevel);
    }

    /// <summary>Before each over, the match asks how much risk the batsmen take. "Play safe" is the defensive level.</summary>
    [Fact]
    public void Question_about_aggression_proposes_the_level_chosen_between_balls()
    {
        WaitForFirstBall();
        Assert.NotEqual(Aggression.Defensive, GetProposedAggression());

        driver.Tap("Play safe");

        Assert.Equal(Aggression.Defensive, GetProposedAggression());
    }

    /// <summary>Returns the level that the match would propose if it asked the manager now.</summary>
    float GetProposedAggression()
    {
        var question = new MatchEvent { EventType = EventKind.ChooseAggression };
        var proposal = PromptFactory.CreateDefaultAnswer(Client, question)!;
        return proposal.GetFloat("batsman_1_aggression", Aggression.NotSet);
    }

    /// <summary>Later, the toss is called automatically after a few seconds.</summary>
    [Fact]
    public void First_match_waits_until_the_manager_has_called_the_toss()
    {
        OpenFirstMatch();
        driver.See("Call the toss");

        driver.Wait(60);

        driver.See("Call the toss");
    }

    [Fact]
    public void First_match_can_be_left_at_the_toss()
    {
        OpenFirstMatch();
        driver.See("Call the toss");

        driver.Press(Key.Escape);
        driver.Tap("Yes");

        driver.WaitUntil(() => driver.Screen.FindDeep<MatchView>() == null);
    }

    /// <summary>Before each over, the match asks for the tactics. Later questions have a time limit.</summary>
    [Fact]
    public void First_match_waits_for_the_manager_only_before_the_first_over()
    {
        OpenFirstMatch();
        BatFirst();
        driver.See(ConfirmTactics);
        driver.Wait(60);
        Assert.Equal(0, Match.FirstInnings.TotalBalls);

        driver.Tap(ConfirmTactics);
        driver.WaitUntil(() => Match.FirstInnings.TotalBalls > 2 * Match.BallsPerOver);
    }

    /// <summary>
    /// The side that wins the toss of a coin chooses to bat or to bowl first. New managers always win their first tosses.
    /// </summary>
    [Fact]
    public void Enter_key_alone_calls_the_toss_and_chooses_to_bat()
    {
        driver.See("Call the toss");
        PressEnter(); // shows the focus, which is on the proposed call
        PressEnter(); // makes this call

        driver.See("What will you do first?");
        PressEnter(); // chooses to bat, as proposed

        driver.See("Press to select openers");
        Assert.Equal(Client.OwnTeamId, Match.FirstInnings.BattingTeamId);
    }

    /// <summary>The openers are the two batsmen who go in first. Otto Brandt is the third player on the list.</summary>
    [Fact]
    public void Openers_and_tactics_can_be_chosen_with_the_keyboard_alone()
    {
        BatFirst();
        driver.WaitForPrompt<PlayersPanel>();

        driver.Press(Key.Enter); // shows the focus, which is on the first player
        driver.Press(Key.Enter); // selects him, and moves on to the second
        driver.Press(Key.Right); // moves on to the third
        driver.Press(Key.Enter); // selects her
        driver.WaitForPrompt<AggressionPanel>();
        driver.Press(Key.Enter); // accepts the proposed tactics
        WaitForFirstBall();

        Assert.Equal(["Arjun Mehra", "Otto Brandt"], Match.BatsmenAtCrease().Select(record => record.PlayerName));
    }

    void PressEnter()
    {
        driver.LetPromptSettle();
        driver.Press(Key.Enter);
    }

    [Fact]
    public void Answering_a_question_resumes_a_paused_match()
    {
        driver.See("Call the toss");
        driver.Settle();
        driver.Tap(driver.Screen.FindDeep<MatchButtons>()!.PauseButton);
        Assert.Equal(0, driver.Screen.Time.Scale);

        driver.Tap("Heads");

        driver.See("What will you do first?");
    }

    /// <summary>In a five-over match, each team has six players.</summary>
    [Fact]
    public async Task Team_must_be_complete_before_it_can_be_confirmed()
    {
        driver.See("Call the toss");
        var players = Match.HomeTeamPlayers;
        var answer = AskForTeam(proposed: players.SkipLast(1));
        driver.Tap("Done");
        driver.See("Add 1 player");

        string missingPlayer = players[^1].Name;
        driver.ScrollTo(missingPlayer);
        driver.Tap(missingPlayer);
        driver.See("Selected: 6");
        driver.Tap("Done");

        driver.WaitUntil(() => answer.IsCompleted);
        Assert.Equal(players.Select(player => player.Id), GetTeam(await answer));
    }

    [Fact]
    public void Team_that_was_confirmed_last_time_is_selected_again()
    {
        driver.See("Call the toss");
        var sixPlayers = Match.HomeTeamPlayers;
        ConfirmTeam(sixPlayers);

        AskForTeam(proposed: sixPlayers.Skip(1));

        driver.See("Selected: 6");
    }

    /// <summary>If the manager doesn't say in time who plays, the computer's proposal counts.</summary>
    [Fact]
    public async Task Proposed_team_plays_if_the_manager_does_not_answer_in_time()
    {
        driver.See("Call the toss");
        var teamOfLastMatch = Match.HomeTeamPlayers;
        ConfirmTeam(teamOfLastMatch);

        var proposedTeam = teamOfLastMatch.Skip(1);
        var answer = AskForTeam(proposedTeam);
        WaitUntilTimeIsUp(answer);

        Assert.Equal(proposedTeam.Select(player => player.Id), GetTeam(await answer));
    }

    void WaitUntilTimeIsUp(Task answer) => driver.WaitUntil(() => answer.IsCompleted);

    /// <summary>Asks the manager who plays, and accepts the proposed team.</summary>
    void ConfirmTeam(IEnumerable<Player> proposed)
    {
        var answer = AskForTeam(proposed);
        driver.Tap("Done");
        driver.WaitUntil(() => answer.IsCompleted);
    }

    /// <summary>Asks the manager who plays, and gives them ten seconds for the answer.</summary>
    Task<NamedValues?> AskForTeam(IEnumerable<Player> proposed)
    {
        var question = new MatchEvent
        {
            EventType = EventKind.ChooseEleven,
            TimeAllocated = 10,
            DefaultChoice = NamedValues.CreateFromOneIntList(
                "default_player_ids",
                [.. proposed.Select(player => player.Id)]
            ),
        };
        Task<NamedValues?> answer = null!;
        driver.Screen.RunGuarded(() => Client.RootView.Run(() => answer = Client.Ask(question)));
        return answer;
    }

    static List<int> GetTeam(NamedValues? answer) => answer!.GetIntList("plaxing_xi_player_ids");

    /// <summary>
    /// The match asks who bats or bowls next, and proposes the first player of a list. This manager always selects the
    /// last one instead.
    /// </summary>
    [Fact]
    public void Players_whom_the_manager_selects_come_in_instead_of_the_proposed_ones()
    {
        driver.WaitUntil(() => driver.Screen.FindDeep<MatchView>() != null);

        var selectedPlayers = PlayMatchAndSelectLastOfEachList();

        Assert.NotEmpty(selectedPlayers);
        Assert.Equal(selectedPlayers, GetPlayersWhoCameIn());
    }

    /// <summary>Returns the IDs of the manager's players in the order in which they came in to bat or to bowl.</summary>
    IEnumerable<int> GetPlayersWhoCameIn() => Match.Events.Select(FindIdOfPlayerComingIn).OfType<int>();

    /// <summary>
    /// Plays the whole match, and always selects the last players on the list. Returns their IDs in the order in which
    /// they were selected.
    /// </summary>
    List<int> PlayMatchAndSelectLastOfEachList()
    {
        const int MaxMatchSeconds = 1500;
        const int OpenersAndBowlers = 2 + 5; // two batsmen go in first, and each of the five overs has a bowler
        var selectedIds = new List<int>();
        PlayersPanel? answeredPanel = null;
        for (int seconds = 0; Match.WinnerTeamId == 0; seconds++)
        {
            Assert.True(seconds < MaxMatchSeconds, "The match is stuck");
            driver.Wait(1);
            if (driver.Screen.FindDeep<SkipRestPanel>() != null)
                driver.TryTap("Play on");
            if (driver.Screen.FindDeep<PlayersPanel>() is not { } panel || panel == answeredPanel)
                continue;
            selectedIds.AddRange(SelectLastPlayers(panel));
            answeredPanel = panel;
        }
        Assert.True(selectedIds.Count >= OpenersAndBowlers, "The match hasn't asked for all players");
        return selectedIds;
    }

    /// <summary>Selects two openers, or a single batsman or bowler, and returns their IDs.</summary>
    List<int> SelectLastPlayers(PlayersPanel panel)
    {
        bool isAboutOpeners = Match.GetCurrentInnings() is { IsHomeTeam: true, TotalBalls: 0 };
        int playerCount = isAboutOpeners ? 2 : 1;
        var tiles = panel.DescendantsAndSelf().OfType<PlayerTile>().Reverse().Take(playerCount).ToList();
        foreach (var tile in tiles)
            driver.Screen.RunGuarded(tile.Press);
        return [.. tiles.Select(tile => tile.Player.Id)];
    }

    /// <summary>
    /// Returns the ID of the manager's player who comes in to bat or to bowl in an event, or null for any other event.
    /// </summary>
    int? FindIdOfPlayerComingIn(MatchEvent step)
    {
        var innings = step.InningsNumber == 2 ? Match.SecondInnings : Match.FirstInnings;
        if (innings.IsHomeTeam)
            return step.EventType == EventKind.NewBatsman ? step.BatsmanId : null;
        return step.EventType == EventKind.NewBowler ? step.BowlerId : null;
    }

    /// <summary>The computer hesitates for a moment before it says "heads" or "tails", as a person would.</summary>
    [Fact]
    public void Computer_opponent_takes_one_to_three_seconds_to_call_the_toss()
    {
        OpenMatchWithOpponentsCall();
        driver.See("They're calling the toss");
        double callingSince = driver.Screen.Time.Now;

        driver.See("They called");

        Assert.InRange(driver.Screen.Time.Now - callingSince, 1, 3);
    }

    /// <summary>Opens a match in which the opponent calls the toss, which never happens in a manager's first matches.</summary>
    void OpenMatchWithOpponentsCall()
    {
        const int SeedWithOpponentsCall = 6;
        const int MatchesOfExperiencedManager = 5;
        var game = TestGames.Create();
        var page = SampleMatch.CreatePage();
        page.Seed = SeedWithOpponentsCall;
        page.FiveOverMatchCount = MatchesOfExperiencedManager;
        driver = new(game);
        driver.Screen.RunGuarded(() => SampleMatch.Open(game, page));
    }
}
