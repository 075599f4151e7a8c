/*
 * Sends gym requests as the manager and compares the page, the money and the players' fitness
 * afterwards. A test calls Prepare before it expects Train to succeed, because the gym is locked
 * for a new manager; Page then reads the slots and money that are left.
 */
namespace Vantrel.Server.Tests;

public class GymTests : ManagerTests
{
    Club Club => World.Clubs[Manager.ClubId];

    GymPageData Page() => game.Ask<GymPageData>(ApiHelper.getGymPageData());

    /// <summary>
    /// Builds one form field per player: (7, 3) becomes player_gym_sessions[7] = 3.
    /// </summary>
    _ResponseDataModel Train(params (int Player, int Sessions)[] sessions) =>
        game.Ask(ApiHelper.useGymSlots(), [.. sessions.Select(player => ($"player_gym_sessions[{player.Player}]", $"{player.Sessions}"))]);

    /// <summary>
    /// The 150 reputation points are what opens the gym; without them Train answers "Unlocked at
    /// level 3!".
    /// </summary>
    void Prepare(int fitness, long money)
    {
        World.Reputations.Earn(Manager, 150);
        World.Clubs.Change(Club).Money = money;
        foreach (int id in Club.PlayerIds) World.Cricketers.Change(World.Cricketers[id]).Fitness = fitness;
        World.Commit();
    }

    [Fact]
    public void Sessions_take_slots_and_money_and_slots_fill_up_again()
    {
        Assert.True(Page().show_coming_soon);
        Assert.Equal("Unlocked at level 3!", Train((Club.PlayerIds[0], 1)).message);

        // Four sessions cost 4 slots and 4 * 500 = 2000. One session lifts 1950 to 2050, but three
        // lift it only to 2150, so gains shrink. The -5 changes nothing.
        Prepare(fitness: 1950, money: 100_000);
        Assert.Equal("SUCCESS", Train((Club.PlayerIds[0], 3), (Club.PlayerIds[1], 1), (Club.PlayerIds[2], -5)).status);
        var page = Page();
        Assert.Equal([2150, 2050, 1950], page.players.Take(3).Select(player => player.fitness_value));
        Assert.Equal((46, 98_000), (page.gym_slots_data.slots_balance, page.current_finance));

        ground.Play(TimeSpan.FromSeconds(page.gym_slots_data.per_slot_time_unit));
        Assert.Equal(47, game.Dashboard().gym_slots_left);
        ground.Play(TimeSpan.FromSeconds(Page().gym_slots_data.time_left_to_saturation));
        Assert.Equal(50, Page().gym_slots_data.slots_balance);
    }

    /// <summary>
    /// Of 1000 requested sessions, as many are given as slots, money or fitness allow: 1,600 pays
    /// for 3 and leaves 100.
    /// </summary>
    [Theory]
    [InlineData(0, 1_000_000, 50, "You will have more Gym Sessions soon, come back then!")]
    [InlineData(0, 1_600, 3, "You do not have enough money!")]
    [InlineData(5_985, 1_000_000, 2, "Maximum fitness level reached")]
    public void Nobody_gets_more_than_there_is(int fitness, long money, int given, string refusal)
    {
        Prepare(fitness, money);
        Assert.Equal("SUCCESS", Train((Club.PlayerIds[0], 1000)).status);
        Assert.Equal((50 - given, money - 500 * given), (Page().gym_slots_data.slots_balance, Club.Money));
        Assert.Equal(refusal, Train((Club.PlayerIds[0], 1)).message);
    }

    [Fact]
    public void Managers_train_their_own_players_only()
    {
        // One stranger refuses the whole request, so the manager's own player must stay at 1000
        // too.
        Prepare(fitness: 1000, money: 100_000);
        var stranger = World.Cricketers.First(player => player.ClubId != Club.id);
        int fitness = stranger.Fitness;
        Assert.Equal("One of them doesn't play for you any more.", Train((Club.PlayerIds[0], 1), (stranger.id, 1)).message);
        Assert.Equal((1000, fitness, 50), (World.Cricketers[Club.PlayerIds[0]].Fitness, stranger.Fitness, Page().gym_slots_data.slots_balance));
    }
}
