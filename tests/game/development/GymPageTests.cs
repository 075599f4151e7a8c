using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the gym, which has 50 sessions. A used one is available again after 75 seconds.</summary>
public sealed class GymPageTests : ClubTests
{
    const int SessionCount = 50;
    const int SecondsPerSession = 75;

    /// <summary>Players who are less fit than this play worse. The pages call them tired.</summary>
    const int FitFitness = 4000;

    /// <summary>Unlocks the gym for the manager, and opens its page without any explanations.</summary>
    /// <param name="usedSessions">The number of sessions that aren't available yet.</param>
    GymView OpenGym(int usedSessions = 0)
    {
        UnlockFeature(Feature.Gym);
        ChangeWorld(() => World.Clubs.Edit(OwnClub).GymFullAt = World.Now + usedSessions * (long)Gym.SlotRefillTime);
        Go(new ToGym());
        Driver.WaitUntil(() => Driver.Screen.FindDeep<GymView>() is { Part.HasContents: true });
        Game.PopupLayer.DestroyChildren();
        return Driver.Screen.FindDeep<GymView>()!;
    }

    void SetFitnessOfAll(int fitness) => SetFitness(_ => fitness);

    void TireAllPlayers() => SetFitnessOfAll(2000);

    void SetFitness(Func<Cricketer, int> getFitness) =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).Fitness = getFitness(player);
        });

    int GetFitness(int playerId) => World.Cricketers[playerId].Fitness;

    /// <summary>
    /// Each session makes a player fitter. A new club's players can have up to 4999 points of fitness.
    /// </summary>
    [Theory]
    [InlineData(SessionCount, 2000, "No sessions left", "You will have more gym sessions soon")]
    [InlineData(0, 4999, "He's fully fit", "Reach Division VII to boost your player's fitness above 'Good'!")]
    public void Gym_button_explains_why_no_session_can_be_given(
        int usedSessions,
        int fitness,
        string buttonText,
        string reason
    )
    {
        SetFitnessOfAll(fitness);

        AssertExplainsButton(OpenGym(usedSessions), buttonText, reason);
    }

    [Fact]
    public void Gym_button_explains_that_the_club_has_too_little_money()
    {
        TireAllPlayers();
        SetMoney(Gym.Price - 1);

        AssertExplainsButton(OpenGym(), "Not enough money", "You don't have enough money!");
    }

    /// <summary>
    /// The ladder only pays for the first wins of a day, and for a while, it pays new managers in coach cards ("pcc").
    /// </summary>
    [Theory]
    [InlineData(0, "FINANCE", typeof(ToFiveOverLadder))]
    [InlineData(Goals.Wins, "FINANCE", typeof(ToWorldTour))]
    [InlineData(0, "pcc", typeof(ToWorldTour))]
    public void Manager_without_money_is_led_to_matches_that_pay(int ladderWins, string reward, Type route)
    {
        TireAllPlayers();
        SetMoney(0);
        var gym = OpenGym();
        Game.Home.Patch(home =>
            (home.LadderGoalWins, home.LadderGoalTarget, home.LadderGoalRewardType) = (ladderWins, Goals.Wins, reward)
        );

        Driver.Tap(gym.SessionButton);
        Driver.Tap("Play five overs");

        Driver.WaitUntil(() => Game.Page!.Route.GetType() == route);
    }

    [Fact]
    public void Newcomer_without_money_is_not_told_to_hold_down_the_gym_button()
    {
        TireAllPlayers();
        SetMoney(0);
        UnlockFeature(Feature.Gym);
        Game.SeenHints.RepeatAll();

        Go(new ToGym());
        Driver.See("Not enough money");
        Driver.Settle();

        Assert.False(Driver.Shows("Hold down the button"));
    }

    /// <summary>Money that the club has bid for a player can't be spent. A gym session costs 500.</summary>
    [Fact]
    public void Gym_button_explains_that_the_clubs_money_is_reserved_for_a_bid()
    {
        TireAllPlayers();
        SetMoney(500);
        BidForPlayer(amount: 500);

        AssertExplainsButton(OpenGym(), "Money tied up in bids", "You have bid 500 for players.");
    }

    void BidForPlayer(int amount) =>
        ChangeWorld(() =>
            World.Auctions.Edit(World.Auctions.First()).Bids = [new() { ClubId = OwnClub.Id, Amount = amount }]
        );

    /// <summary>Checks that the button is disabled, and that pressing it shows the reason.</summary>
    void AssertExplainsButton(GymView gym, string text, string reason)
    {
        Assert.Equal(text, gym.SessionButton.Text);
        Assert.False(gym.SessionButton.Enabled);
        Driver.Tap(gym.SessionButton);
        Driver.See(reason);
    }

    /// <summary>The club's chance to win its next match, in per cent.</summary>
    int WinningOdds => World.Preparations.OddsOfNextMatch(Manager).Now;

    /// <summary>The fitter the players are, the more likely is the club to win.</summary>
    [Fact]
    public void Last_gym_session_shows_how_all_sessions_improved_the_winning_odds()
    {
        JoinLeague();
        SetMoney(1_000_000);
        SetFitnessOfAll(1000);
        var gym = OpenGym();
        int oddsBefore = WinningOdds;

        GiveSessions(gym, SessionCount);

        Driver.WaitUntil(() => Driver.Screen.FindDeep<PreparationView>() != null);
        Assert.True(oddsBefore < WinningOdds);
        Driver.See($"{oddsBefore}%");
        Driver.See($"{WinningOdds}%");
    }

    /// <summary>
    /// Makes one player of the next line-up tired, and all players on the bench even more so. Returns the ID of the
    /// first.
    /// </summary>
    int TirePlayersOnBenchAndOneInLineup()
    {
        var lineup = AutoLineup.Choose(World.SquadOf(OwnClub));
        ChangeWorld(() => World.Lineups.Save(OwnClub, 0, Lineups.Usual, lineup, lineup.Copy()));
        int tiredPlayerId = lineup.BattingPositions[4].PlayerId;
        SetFitness(player => lineup.BattingOrder.Contains(player.Id) ? 4500 : 1500);
        ChangeWorld(() => World.Cricketers.Edit(World.Cricketers[tiredPlayerId]).Fitness = 2500);
        return tiredPlayerId;
    }

    /// <summary>
    /// A manager who just holds the button down shouldn't spend sessions on players who sit on the bench.
    /// </summary>
    [Fact]
    public void Gym_first_selects_a_tired_player_from_the_next_lineup()
    {
        int tiredPlayerId = TirePlayersOnBenchAndOneInLineup();

        var gym = OpenGym();

        Assert.Equal(tiredPlayerId, gym.Player.Id);
    }

    [Fact]
    public void Keyboard_focus_in_the_gym_begins_with_the_selected_player()
    {
        // the gym selects tired players of the next line-up first
        int selectedPlayerId = TirePlayersOnBenchAndOneInLineup();
        OpenGym();

        Driver.Press(Key.Tab);

        Assert.Equal(selectedPlayerId, GetFocusedPlayerId());
    }

    /// <summary>Makes two players tired, for whom two gym sessions are enough, and all others fit.</summary>
    int[] TireTwoPlayers()
    {
        int[] tiredPlayerIds = [OwnClub.PlayerIds[0], OwnClub.PlayerIds[1]];
        SetFitness(player => tiredPlayerIds.Contains(player.Id) ? FitFitness - 50 : FitFitness + 500);
        return tiredPlayerIds;
    }

    /// <summary>
    /// While the manager keeps pressing the button, the player stays selected, so that no session goes to another one
    /// by mistake.
    /// </summary>
    [Fact]
    public void Gym_selects_the_next_tired_player_when_the_manager_stops_pressing_the_button()
    {
        int[] tiredPlayerIds = TireTwoPlayers();
        var gym = OpenGym();
        int firstId = gym.Player.Id;

        PressSessionButton(gym, times: 4);
        Assert.Equal(firstId, gym.Player.Id);
        Assert.True(gym.Player.FitnessPoints >= FitFitness);

        Driver.Settle();
        Assert.Equal(tiredPlayerIds.Single(id => id != firstId), gym.Player.Id);
    }

    /// <summary>Beyond a new level, more sessions may be a waste of money. Two are enough for the first player.</summary>
    [Fact]
    public void Holding_the_gym_button_stops_at_the_next_fitness_level()
    {
        TireTwoPlayers();
        var gym = OpenGym();
        var player = gym.Player;

        HoldSessionButton(gym, seconds: 3);
        int fitnessAfterHolding = player.FitnessPoints;
        Assert.InRange(fitnessAfterHolding, FitFitness, FitFitness + 50);

        gym.SelectPlayer(player);
        HoldSessionButton(gym, seconds: 1);
        Assert.True(player.FitnessPoints > fitnessAfterHolding);
    }

    void HoldSessionButton(GymView gym, double seconds)
    {
        var buttonArea = gym.SessionButton.ScreenArea;
        var buttonCenter = new SKPoint(buttonArea.MidX, buttonArea.MidY);
        Driver.Screen.Pointer.Down(buttonCenter);
        Driver.Wait(seconds);
        Driver.Screen.Pointer.Up(buttonCenter);
    }

    /// <summary>Presses the button with the keyboard, about three times a second.</summary>
    void PressSessionButton(GymView gym, int times)
    {
        Driver.Screen.Focus.MoveTo(gym.SessionButton);
        for (int press = 1; press <= times; press++)
        {
            Driver.Press(Key.Enter);
            Driver.Wait(.3);
        }
    }

    /// <summary>
    /// Selects another player with the keyboard. With Command, Enter also moves the focus to the button for sessions.
    /// Returns his ID.
    /// </summary>
    int SelectOtherPlayerByKeyboard(GymView gym)
    {
        var otherPlayer = gym.FindDeep<GymPlayerTile>(tile => tile.Player.Id != gym.Player.Id)!;
        Driver.Screen.Focus.MoveTo(otherPlayer);
        Driver.Press(Key.Enter, command: true);
        Assert.Same(gym.SessionButton, Driver.Screen.Focus.Node);
        return otherPlayer.Player.Id;
    }

    /// <summary>Updates the open page, as any change to the club's money does.</summary>
    void UpdatePage()
    {
        long newMoney = OwnClub.Money + 200;
        SetMoney(newMoney);
        Driver.WaitUntil(() => Game.Manager.Money == newMoney);
    }

    int GetFocusedPlayerId() => Assert.IsType<GymPlayerTile>(Driver.Screen.Focus.Node).Player.Id;

    /// <summary>The button for sessions is below the players. "Up" leads from it to the selected player.</summary>
    [Fact]
    public void Up_key_leads_from_the_gym_button_to_the_selected_player_even_after_an_update()
    {
        var gym = OpenGym();
        ClosePopups();
        Driver.Settle();
        int selectedPlayerId = SelectOtherPlayerByKeyboard(gym);

        UpdatePage();
        Driver.Press(Key.Up);

        Assert.Equal(selectedPlayerId, GetFocusedPlayerId());
    }

    [Fact]
    public void Gym_button_becomes_enabled_when_the_club_receives_money()
    {
        SetMoney(Gym.Price);
        var gym = OpenGym();
        gym.SessionButton.Pressed!();
        Driver.WaitUntil(() => gym.SessionButton.Text == "Not enough money" && OwnClub.Money == 0);

        SetMoney(Gym.Price);

        Driver.WaitUntil(() => gym.SessionButton.Enabled);
    }

    /// <summary>A gym session costs 500. The page subtracts this at once, but tells the server only later.</summary>
    [Fact]
    public void Gym_page_shows_the_money_left_after_two_sessions_and_a_purchase_between_them()
    {
        SetMoney(200_000);
        var gym = OpenGym();

        GiveSessions(gym, count: 1);
        BuyElsewhere(price: 100_000);
        GiveSessions(gym, count: 1);

        Assert.Equal(99_000, Game.Manager.Money);
    }

    /// <summary>Spends money on another page, and waits until the game knows about it.</summary>
    void BuyElsewhere(int price)
    {
        long moneyBefore = Game.Manager.Money;
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money -= price);
        Driver.WaitUntil(() => Game.Manager.Money <= moneyBefore - price);
    }

    /// <summary>While players are tired, but no session is left, a task tells the manager how long to wait.</summary>
    [Fact]
    public void Task_list_beside_the_gym_updates_after_the_last_session()
    {
        SetFitnessOfAll(FitFitness - 1);
        ShowTaskListBesidePage();
        var gym = OpenGym(usedSessions: SessionCount - 1);
        Assert.False(HasTaskToWait());

        GiveSessions(gym, count: 1);

        Driver.WaitUntil(HasTaskToWait);
    }

    /// <summary>Whether the tasks include a countdown to the next gym session.</summary>
    bool HasTaskToWait() => Game.Home.Data!.Tasks.Exists(task => task.Title == "Gym sessions ready for a tired player");

    /// <summary>Makes the window so wide that it has room for the manager's tasks.</summary>
    void ShowTaskListBesidePage() => Driver.Screen.SideMargin = 300;

    /// <summary>Makes a player as tired as possible, and pays the club, as after a match.</summary>
    void EndMatch(int playerId) =>
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(World.Cricketers[playerId]).Fitness = 0;
            World.Clubs.Edit(OwnClub).Money += 500;
        });

    /// <summary>The game tells the server about gym sessions some seconds later. A match may end in the meantime.</summary>
    [Fact]
    public void Gym_session_that_arrives_after_a_match_still_helps_the_tired_player()
    {
        const int GainOfSession = 200;
        var gym = OpenGym(usedSessions: 1);
        int playerId = gym.Player.Id;

        GiveSessions(gym, count: 1); // hasn't arrived yet when the match ends
        EndMatch(playerId); // leaves him without any fitness

        Driver.WaitUntil(() => GetFitness(playerId) == GainOfSession);
        Driver.WaitUntil(() => gym.Player.FitnessPoints == GainOfSession);
        Assert.Equal(playerId, gym.Player.Id); // the page still shows the same player
    }

    /// <summary>Sessions are sent to the server in batches, but in time for the match.</summary>
    [Fact]
    public void Gym_session_just_before_a_match_counts_as_preparation_for_it()
    {
        const int SecondsToMatch = 12;
        JoinLeague();
        var match = World.Preparations.NextMatchOf(Manager)!;
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) - SecondsToMatch));

        OpenGym().SessionButton.Pressed!();
        AdvanceTime(SecondsToMatch + 3);

        Driver.WaitUntil(() => Manager.Preparation.HasWorkedOut);
        Assert.Equal(match.Id, Manager.Preparation.MatchId);
    }

    [Fact]
    public void Desktop_notification_says_when_all_gym_sessions_are_available_again()
    {
        OpenGym(usedSessions: 2);
        IsAway = true;

        AwaitSessions(count: 2);

        Assert.Equal("Your gym sessions are ready!", Assert.Single(DesktopNotifications).Text);
    }

    /// <summary>
    /// Lets time pass until used sessions are available again, and some seconds more for the notification that says so.
    /// </summary>
    void AwaitSessions(int count)
    {
        const int SecondsForNotification = 20;
        AdvanceTime(count * SecondsPerSession + SecondsForNotification, step: 5);
    }

    /// <summary>
    /// Uses two sessions, leaves the game, and waits until a notification says that both are available again.
    /// </summary>
    void AwaitFirstReminder()
    {
        OpenGym(usedSessions: 2);
        IsAway = true;
        AwaitSessions(count: 2);
        Assert.Single(DesktopNotifications);
    }

    /// <summary>Comes back to the game, and leaves it again.</summary>
    void ReturnForAMoment()
    {
        IsAway = false;
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Page?.Route is ToHome);
        IsAway = true;
    }

    /// <summary>A reminder says at once that all sessions are available, and another one two hours later.</summary>
    [Fact]
    public void Second_desktop_reminder_of_gym_sessions_comes_after_two_hours()
    {
        AwaitFirstReminder();

        AdvanceOverTwoHours();

        Assert.Equal("You have unused gym sessions!", DesktopNotifications[^1].Text);
    }

    /// <summary>A reminder says at once that all sessions are available, and another one two hours later.</summary>
    [Fact]
    public void Second_desktop_reminder_of_gym_sessions_is_cancelled_if_the_manager_returns()
    {
        AwaitFirstReminder();

        ReturnForAMoment();
        AdvanceOverTwoHours();

        Assert.DoesNotContain(DesktopNotifications, reminder => reminder.Text == "You have unused gym sessions!");
    }

    /// <summary>Lets time pass without the server, which makes it faster. The reminders don't need it.</summary>
    void AdvanceOverTwoHours()
    {
        StopServer();
        AdvanceTime(seconds: (2 * 60 + 15) * 60, step: 15);
    }

    /// <summary>
    /// Presses the button for a session several times, which the game doesn't tell the server at once.
    /// </summary>
    static void GiveSessions(GymView gym, int count)
    {
        for (int session = 1; session <= count; session++)
            gym.SessionButton.Pressed!();
    }

    /// <summary>
    /// The game sends gym sessions in batches. If it crashes before that, it does so after the next start.
    /// </summary>
    [Fact]
    public void Gym_sessions_are_saved_exactly_once_even_if_the_program_crashes()
    {
        var gym = OpenGym();
        int playerId = gym.Player.Id;
        GiveSessions(gym, count: 5);
        int shownFitness = gym.Player.FitnessPoints;
        long shownMoney = Game.Manager.Money;
        Assert.NotEqual(shownFitness, GetFitness(playerId));

        RestartGame(); // without closing it first, as after a crash
        Driver.WaitUntil(() => GetFitness(playerId) == shownFitness);

        OpenGym(); // doesn't send the sessions again
        Assert.Equal(shownFitness, GetFitness(playerId));
        Assert.Equal(shownMoney, OwnClub.Money);
    }

    /// <summary>
    /// Uses all sessions for a player who needs that many, and waits until the server has received them.
    /// </summary>
    /// <param name="secondsBeforeFirstSession">How long the page has been open before the first session.</param>
    /// <param name="secondsSinceFirstSession">The time between the first session and the others.</param>
    GymView UseAllSessions(int secondsBeforeFirstSession, int secondsSinceFirstSession)
    {
        SetMoney(1_000_000);
        SetFitnessOfAll(0);
        var gym = OpenGym();
        AdvanceTime(secondsBeforeFirstSession);
        gym.SessionButton.Pressed!();
        AdvanceTime(secondsSinceFirstSession);
        for (int i = 1; i < SessionCount; i++)
            gym.SessionButton.Pressed!();
        Driver.WaitUntil(() => GetFitness(gym.Player.Id) == gym.Player.FitnessPoints);
        return gym;
    }

    /// <summary>
    /// The countdown begins with the first session, even if the manager waits before that session or after it.
    /// </summary>
    [Theory]
    [InlineData(40, 0)]
    [InlineData(0, 15)]
    public void Countdown_to_the_next_gym_session_agrees_with_the_server(
        int secondsBeforeFirstSession,
        int secondsSinceFirstSession
    )
    {
        var gym = UseAllSessions(secondsBeforeFirstSession, secondsSinceFirstSession);

        int secondsToNext = World.Clock.SecondsTo(World.Gym.WhenSlotsAreFree(OwnClub, 1));

        Assert.InRange(gym.NextSlotTimer.TimeLeft, secondsToNext - 1, secondsToNext + 1);
    }

    /// <summary>
    /// A session is available again 75 seconds after it was used, even if the manager waits before the first session or
    /// after it.
    /// </summary>
    [Theory]
    [InlineData(40, 0)]
    [InlineData(0, 15)]
    public void New_gym_session_can_be_used_as_soon_as_it_is_available(
        int secondsBeforeFirstSession,
        int secondsSinceFirstSession
    )
    {
        var gym = UseAllSessions(secondsBeforeFirstSession, secondsSinceFirstSession);

        AdvanceTime(SecondsPerSession - secondsSinceFirstSession - 1);
        Assert.False(gym.SessionButton.Enabled);
        AdvanceTime(seconds: 2);
        Assert.True(gym.SessionButton.Enabled);

        GiveSessions(gym, count: 1);
        WaitUntilServerHasSessions(gym);
    }

    /// <summary>Waits until the selected player is as fit on the server as on the page.</summary>
    void WaitUntilServerHasSessions(GymView gym)
    {
        int shownFitness = gym.Player.FitnessPoints;
        Driver.WaitUntil(() => GetFitness(gym.Player.Id) == shownFitness);
    }
}
