using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class GymPageTests : ClubTests
{
    GymView Open(int usedSessions = 0)
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            World.Clubs.Edit(OwnClub).GymFullAt = World.Now + usedSessions * (long)Gym.SlotRefillTime;
        });
        Go(new ToGym());
        Driver.WaitUntil(() => Driver.Screen.FindDeep<GymView>() is { Part.HasContents: true });
        Game.PopupLayer.DestroyChildren();
        return Driver.Screen.FindDeep<GymView>()!;
    }

    [Theory]
    [InlineData(50, 2000, 1_000, 0, "No sessions left", "You will have more gym sessions soon")]
    [InlineData(0, 4999, 1_000, 0, "He's fully fit", "Reach Division VII to boost your player's fitness above 'Good'!")]
    [InlineData(0, 2000, 499, 0, "Not enough money", "You don't have enough money!")]
    [InlineData(0, 2000, 1_000, 600, "Money tied up in bids", "You have bid 600 for players.")]
    public void Gym_button_explains_why_no_session_can_be_given(
        int usedSessions,
        int fitness,
        int money,
        int bid,
        string button,
        string reason
    )
    {
        ChangeWorld(() =>
        {
            if (bid > 0)
                World.Auctions.Edit(World.Auctions.First()).Bids = [new() { ClubId = Manager.ClubId, Amount = bid }];
            World.Clubs.Edit(OwnClub).Money = money;
            foreach (int id in OwnClub.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).Fitness = fitness;
        });
        var work = Open(usedSessions).SessionButton;
        Assert.Equal((button, false), (work.Text, work.Enabled));
        Driver.Tap(work);
        Driver.See(reason);
    }

    [Fact]
    public void Last_gym_session_shows_how_all_sessions_improved_the_winning_odds()
    {
        JoinLeague();
        Rest(1000);
        var view = Open(usedSessions: 49);
        int tired = World.Preparations.OddsOfNextMatch(Manager).Now;
        Rest(4500);
        int fresh = World.Preparations.OddsOfNextMatch(Manager).Now;
        Assert.InRange(tired, 1, fresh - 5);
        Driver.Tap(view.SessionButton);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<PreparationView>() != null);
        Driver.See($"{tired}%");
        Driver.See($"{World.Preparations.OddsOfNextMatch(Manager).Now}%");

        void Rest(int fitness) =>
            ChangeWorld(() =>
            {
                foreach (int id in OwnClub.PlayerIds)
                    World.Cricketers.Edit(World.Cricketers[id]).Fitness = fitness;
            });
    }

    /// <summary>
    /// A manager who just holds the button down shouldn't spend sessions on players who sit on the bench.
    /// </summary>
    [Fact]
    public void Gym_first_selects_a_tired_player_from_the_next_lineup()
    {
        int expected = 0;
        ChangeWorld(() =>
        {
            var order = AutoLineup.Choose(World.SquadOf(OwnClub));
            World.Lineups.Save(OwnClub, 0, Lineups.Usual, order, order.Copy());
            expected = order.BattingPositions[4].PlayerId;
            foreach (int id in OwnClub.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).Fitness =
                    id == expected ? 2500
                    : order.BattingOrder.Contains(id) ? 4500
                    : 1500;
        });
        Assert.Equal(expected, Open().Player.Id);
        Driver.Press(Key.Tab);
        Assert.Equal(expected, (Driver.Screen.Focus.Node as GymPlayerTile)?.Player.Id);
    }

    [Fact]
    public void Gym_selects_the_next_tired_player_once_the_current_one_is_fit()
    {
        ChangeWorld(() =>
        {
            foreach (int id in OwnClub.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).Fitness = OwnClub.PlayerIds.IndexOf(id) < 2 ? 3950 : 4500;
        });
        var gym = Open();
        int first = gym.Player.Id;
        Driver.Screen.Focus.MoveTo(gym.SessionButton);
        for (int i = 0; i < 4; i++)
        {
            Assert.Equal(first, gym.Player.Id);
            Driver.Press(Key.Enter);
            Driver.Wait(.3f);
        }
        Driver.WaitUntil(() => gym.Player.Id != first && gym.Player.FitnessPoints == 3950);
    }

    [Fact]
    public void Up_key_returns_from_gym_button_to_player_after_an_update()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 500);
        var gym = Open();
        ClosePopups();
        Driver.Wait(1);
        var tile = gym.FindDeep<GymPlayerTile>(tile => tile.Player.Id != gym.Player.Id)!;
        Driver.Screen.Focus.MoveTo(tile);
        Driver.Press(Key.Enter, command: true);
        Assert.Same(gym.SessionButton, Driver.Screen.Focus.Node);
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 700);
        Driver.WaitUntil(() => Game.Manager.Money == 700);
        Driver.Press(Key.Up);
        Assert.Equal(tile.Player.Id, (Driver.Screen.Focus.Node as GymPlayerTile)?.Player.Id);
    }

    [Fact]
    public void Gym_button_becomes_enabled_when_the_club_receives_money()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 500);
        var gym = Open();
        gym.SessionButton.Pressed!();
        Driver.WaitUntil(() => gym.SessionButton.Text == "Not enough money" && OwnClub.Money == 0);
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 500);
        Driver.WaitUntil(() => gym.SessionButton.Enabled);
    }

    [Fact]
    public void Gym_session_does_not_restore_money_that_was_spent_elsewhere()
    {
        const int Price = 100_000;
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = 2 * Price);
        var gym = Open();
        gym.SessionButton.Pressed!();
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money -= Price);
        Driver.WaitUntil(() => Game.Manager.Money <= Price);
        gym.SessionButton.Pressed!();
        Assert.InRange(Game.Manager.Money, 0, Price);
    }

    [Fact]
    public void Task_list_beside_the_gym_updates_after_a_session()
    {
        ChangeWorld(() =>
        {
            foreach (int id in OwnClub.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).Fitness = 3999;
        });
        Driver.Screen.SideMargin = 300;
        var gym = Open(usedSessions: 49);
        Assert.False(HasToRest());
        gym.SessionButton.Pressed!();
        Driver.WaitUntil(HasToRest);

        bool HasToRest() => Game.Home.Data!.Tasks.Exists(task => task.Title == "Gym sessions ready for a tired player");
    }

    [Fact]
    public void Open_gym_page_shows_players_tired_by_a_match_that_has_ended()
    {
        var gym = Open(usedSessions: 1);
        int player = gym.Player.Id;
        gym.SessionButton.Pressed!();
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(World.Cricketers[player]).Fitness = 0;
            World.Clubs.Edit(OwnClub).Money += 500;
        });
        // the session also raises the player's fitness once the server has received it
        Driver.WaitUntil(() =>
            World.Cricketers[player].Fitness > 0
            && gym.Player.Id == player
            && gym.Player.FitnessPoints == World.Cricketers[player].Fitness
        );
    }

    [Fact]
    public void Gym_session_just_before_a_match_counts_as_preparation_for_it()
    {
        JoinLeague();
        var match = World.Preparations.NextMatchOf(Manager)!;
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) - 12));
        Open(usedSessions: 1).SessionButton.Pressed!();
        AdvanceTime(15);
        Driver.WaitUntil(() => Manager.Preparation.HasWorkedOut);
        Assert.Equal(match.Id, Manager.Preparation.MatchId);
    }

    [Fact]
    public void Desktop_reminders_of_gym_sessions_stop_once_the_manager_has_returned()
    {
        Open(usedSessions: 2);
        IsAway = true;
        AdvanceTime(170, step: 5);
        Assert.Equal(["Your gym sessions are ready!"], DesktopNotifications.Select(notification => notification.Text));
        IsAway = false;
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Page?.Route is ToHome);
        IsAway = true;
        AdvanceTime(11_000, step: 20);
        Assert.DoesNotContain(
            "You have unused gym sessions!",
            DesktopNotifications.Select(notification => notification.Text)
        );
    }

    [Fact]
    public void Gym_sessions_are_saved_exactly_once_even_if_the_program_crashes()
    {
        var gym = Open();
        int player = gym.Player.Id;
        int seen = 0;
        for (int i = 0; i < 5; i++)
            gym.SessionButton.Pressed!();
        seen = gym.Player.FitnessPoints;
        long money = Game.Manager.Money;
        Assert.NotEqual(seen, World.Cricketers[player].Fitness);

        OpenGame();
        Driver.WaitUntil(() => World.Cricketers[player].Fitness == seen);
        Go(new ToGym());
        Driver.WaitUntil(() => Driver.Screen.FindDeep<GymView>() is { Part.HasContents: true });
        Assert.Equal((seen, money), (World.Cricketers[player].Fitness, OwnClub.Money));
    }

    [Theory]
    [InlineData(40, 0)]
    [InlineData(0, 15)]
    public void New_gym_session_can_be_used_as_soon_as_it_is_available(int before, int between)
    {
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 1_000_000;
            foreach (int id in OwnClub.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).Fitness = 0;
        });
        var gym = Open();
        int player = gym.Player.Id;
        int waited = between;
        AdvanceTime(before);
        gym.SessionButton.Pressed!();
        AdvanceTime(between);
        for (int i = 1; i < 50; i++)
            gym.SessionButton.Pressed!();
        Driver.WaitUntil(() => World.Cricketers[player].Fitness == gym.Player.FitnessPoints);
        // the countdown agrees with the server, so reopening the page wouldn't change it
        Assert.InRange(
            World.Clock.SecondsTo(World.Gym.WhenSlotsAreFree(OwnClub, 1)) - gym.NextSlotTimer.TimeLeft,
            -1,
            1
        );
        for (; !gym.SessionButton.Enabled; waited++)
            AdvanceTime(1);
        gym.SessionButton.Pressed!();
        int seen = gym.Player.FitnessPoints;
        Driver.WaitUntil(() => World.Cricketers[player].Fitness == seen);
        Assert.InRange(waited, 75, 76);
    }
}
