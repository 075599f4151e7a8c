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
    [Fact]
    public void Batsmen_are_listed_with_their_strength_against_the_bowlers_style()
    {
        BatFirst();
        driver.WaitUntil(() => driver.Screen.FindDeep<PlayerTile>() != null);

        bool isSeamer = Match.CurrentBowler!.BowlerType == "Seam";

        driver.See(isSeamer ? "v seam" : "v spin");
        driver.DontSee(isSeamer ? "v spin" : "v seam");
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

    /// <summary>The powerplay button covers an aggression level, which can be chosen between the questions.</summary>
    [Fact]
    public void Tap_on_a_question_that_times_out_does_not_reach_buttons_below()
    {
        driver.WaitUntil(() => driver.Screen.FindDeep<PowerplayToggle>() is { IsVisible: true });
        driver.Settle();
        var button = driver.Screen.FindDeep<PowerplayToggle>()!.ScreenArea;
        var place = new SKPoint(button.MidX, button.MidY);
        int initialLevel = Client.AggressionLevel;

        // the question disappears just before the manager presses its button
        driver.WaitUntil(() => driver.Screen.FindDeep<PowerplayToggle>() == null);
        driver.Tap(place);
        Assert.Equal(initialLevel, Client.AggressionLevel);

        // a later tap is meant for the aggression level
        driver.Wait(1);
        driver.Tap(place);
        Assert.NotEqual(initialLevel, Client.AggressionLevel);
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

    /// <summary>The openers are the two batsmen who go in first.</summary>
    [Fact]
    public void Enter_key_adds_the_second_opener_to_the_one_chosen_with_the_mouse()
    {
        BatFirst();
        driver.WaitForPrompt<PlayersPanel>();
        var firstOpener = driver.Screen.FindDeep<PlayerTile>()!;
        driver.Tap(firstOpener);

        // the first press only shows the focus
        driver.PressInTurn(Key.Enter, Key.Enter);

        driver.WaitForPrompt<AggressionPanel>();
        Assert.Contains(firstOpener.Player.Id, Match.BatsmenAtCrease().Select(record => record.PlayerId));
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

    [Fact]
    public void Space_key_accepts_the_chosen_level_wherever_the_focus_was()
    {
        driver.WaitForPrompt<AggressionPanel>();
        int advisedLevel = AggressionAdvice.For(Match);

        driver.Press(Key.Tab, shift: true);
        // wherever the focus is, the arrow keys change the level
        driver.PressInTurn(Key.Right, Key.Space);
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

    /// <summary>Together with the Control key, Enter presses the main button of a page. A match has none.</summary>
    [Fact]
    public void Enter_key_resumes_a_paused_match()
    {
        WaitForFirstBall();
        driver.Tap(driver.Screen.FindDeep<MatchButtons>()!.PauseButton);
        // has no effect, because there is no main button
        driver.Press(Key.Enter, command: true);
        Assert.True(Client.Speed.IsPaused);

        driver.Press(Key.Enter);

        Assert.False(Client.Speed.IsPaused);
    }

    /// <summary>A click takes the keyboard focus from the question. The next press of a key brings it back.</summary>
    [Theory]
    [InlineData("PauseButton", "PauseOverlay")] // both ways to end a pause
    [InlineData("PauseButton", "PauseButton")]
    [InlineData("TimeScale")] // changes the speed
    [InlineData("ScoreCards", "CloseButton")]
    public void Enter_key_returns_to_the_question_after_clicks_on_match_buttons(params string[] clickedButtons)
    {
        driver.See("Heads");
        driver.LetPromptSettle();
        foreach (string name in clickedButtons)
            ClickMatchButton(name);

        driver.Press(Key.Enter);
        Assert.True(driver.Screen.Focus is { IsFromKeyboard: true, Node: AnswerButton });

        driver.Press(Key.Enter);
        driver.See("You called heads");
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

    /// <summary>
    /// When a new batsman comes in or a new over begins, the match proposes the same aggression level again, even if
    /// the assistant recommends another.
    /// </summary>
    [Fact]
    public void Question_about_aggression_proposes_the_level_chosen_between_balls()
    {
        WaitForFirstBall();
        driver.Tap("Play safe");
        var question = new MatchEvent { EventType = EventKind.ChooseAggression };

        var proposal = PromptFactory.CreateDefaultAnswer(Client, question)!;

        Assert.Equal(Aggression.Defensive, proposal.GetFloat("batsman_1_aggression", Aggression.NotSet));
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

    [Fact]
    public void Enter_key_alone_calls_the_toss_and_chooses_to_bat()
    {
        // the first press only shows the focus, which is on the proposed answer
        driver.See("Call the toss");
        PressEnter();
        PressEnter();

        // in the sample match, the proposed side of the coin wins the toss
        driver.See("What will you do first?");
        PressEnter();

        driver.See("Press to select openers");
        Assert.True(Match.FirstInnings.IsHomeTeam);
    }

    [Fact]
    public void Openers_and_tactics_can_be_chosen_with_the_keyboard_alone()
    {
        BatFirst();
        driver.WaitForPrompt<PlayersPanel>();
        PressEnter(); // shows the focus, which is on the first player of the list
        PressEnter(); // selects him, and moves the focus to the second player
        driver.Press(Key.Right); // moves it to the third player
        driver.Press(Key.Enter); // selects him
        driver.See(ConfirmTactics);
        PressEnter();
        WaitForFirstBall();

        // the first and the third player of the list
        Assert.Equal(["Arjun Mehra", "Ilse Brandt"], Match.BatsmenAtCrease().Select(record => record.PlayerName));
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

    /// <summary>
    /// The match proposes a team, but the page selects the one that the manager confirmed last time. If they don't answer
    /// in time, the proposed team plays.
    /// </summary>
    [Fact]
    public async Task Last_team_is_selected_again_but_plays_only_if_confirmed()
    {
        driver.See("Call the toss");
        var teamOfSix = Match.HomeTeamPlayers;
        var teamOfFive = teamOfSix.Skip(1);
        ConfirmTeam(teamOfSix);

        var lateAnswer = AskForTeam(proposed: teamOfFive);
        driver.See("Selected: 6");
        // the manager does nothing until the time is up
        driver.WaitUntil(() => lateAnswer.IsCompleted);

        Assert.Equal(teamOfFive.Select(player => player.Id), GetTeam(await lateAnswer));
    }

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
    /// The match asks who comes in next to bat or to bowl, and proposes the first players of a list. This manager always
    /// selects the last ones instead.
    /// </summary>
    [Fact]
    public void Players_come_in_to_bat_and_to_bowl_in_the_order_in_which_they_are_selected()
    {
        const int OpenersAndBowlers = 2 + 5;
        driver.WaitUntil(() => driver.Screen.FindDeep<MatchView>() != null);

        var selectedIds = PlayMatchWithLastPlayers();

        var playedIds = Match.Events.Select(FindIdOfPlayerComingIn).OfType<int>();
        Assert.Equal(selectedIds, playedIds);
        Assert.True(selectedIds.Count >= OpenersAndBowlers);
    }

    /// <summary>
    /// Plays the whole match, and always selects the last players on the list. Returns their IDs in the order in which
    /// they were selected.
    /// </summary>
    List<int> PlayMatchWithLastPlayers()
    {
        const int MaxMatchSeconds = 1500;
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

    /// <summary>
    /// One of the two managers calls the toss of a coin, always the human one at first. The computer hesitates for a
    /// moment, as a person would.
    /// </summary>
    [Fact]
    public void Computer_opponent_takes_one_to_three_seconds_to_call_the_toss()
    {
        const int SeedWithOpponentsCall = 6;
        const int MatchesOfExperiencedManager = 5;
        var game = TestGames.Create();
        var page = SampleMatch.CreatePage();
        page.Seed = SeedWithOpponentsCall;
        page.FiveOverMatchCount = MatchesOfExperiencedManager;
        driver = new(game);
        driver.Screen.RunGuarded(() => SampleMatch.Open(game, page));
        driver.See("They're calling the toss");
        double callingSince = driver.Screen.Time.Now;

        driver.See("They called");

        Assert.InRange(driver.Screen.Time.Now - callingSince, 1, 3);
    }
}
