/*
 * Checks the club that OffLineDataHelper founds and keeps in the preferences while the manager has
 * no account. Found founds and stores a club with a fixed seed; Restart makes a fresh helper over
 * the same preferences, so that it knows just what was saved. The tests compare the two, or change
 * the preferences in between.
 */
namespace Vantrel.Core.Tests;

public class OffLineDataHelperTests
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so no case sees another's club.
    /// </summary>
    readonly MemoryPreferences preferences = new();

    [Fact]
    public void A_new_club_has_its_squad_its_money_and_a_record_on_disk()
    {
        var data = Found(country_id: 11);

        Assert.Equal(Enumerable.Range(1, 12), data.players_list.Select(player => player.id));
        Assert.Equal(Enumerable.Range(1, 5), data.players_list.Where(player => player.is_selected).Select(player => player.id));
        // The club has no team ID yet, and the shirt number passed as the text "7" arrives as a
        // number.
        Assert.All(data.players_list, player => Assert.Equal((-1, 7), (player.team_id, player.jersey_type)));
        Assert.Equal((500_000, 15_000_000, "logo_42"), (data.current_user_data.current_balance, data.current_user_data.networth, data.current_user_data.club_logo_url));
        Assert.Equal((16.09f, 16.69f), (MathF.Round(data.user_details.batting_strength, 2), MathF.Round(data.user_details.bowling_strength, 2)));
        // The second helper has dice with another seed, so equal records show that the squad was
        // read and not drawn anew.
        Assert.Equal(data.encodeToJSON(), Restart().getUserOfflineData()!.encodeToJSON());
    }

    [Theory]
    [InlineData(11)]
    [InlineData(1)]
    [InlineData(153)]
    public void Players_come_from_the_clubs_country_but_for_one(int country_id)
    {
        var countries = Countries.Create();
        // Players are drawn at random, so fifty seeds with twelve players each give 600 to check
        // per country.
        for (ulong seed = 0; seed < 50; seed++)
            foreach (var player in Found(country_id, seed).players_list)
            {
                // Players of category 3 may come from elsewhere; their region must still belong to
                // their own country, which is why the country is looked up by player.
                if (player.category_number != 3) Assert.Equal(country_id, player.country_id);
                var country = countries.Single(country => country.id == player.country_id);
                Assert.Equal(country.name, player.country);
                Assert.Contains(country.regions, region => (region.id, region.name) == (player.region_id, player.region));
                Assert.Matches(@"^\S+ \S+$", player.name);
            }
    }

    [Fact]
    public void A_manager_with_an_account_has_no_record()
    {
        // Founded first, so that the null below is owed to the token and not to an empty store.
        Found();
        preferences.setString("auth_token", "t");
        Assert.Null(Restart().getUserOfflineData());
    }

    [Fact]
    public void Nothing_is_left_of_a_record_that_has_been_cleared_or_damaged()
    {
        Found();
        Restart().clearUserOfflineDataFromPlayerPrefs();
        Assert.Null(Restart().getUserOfflineData());
        // JSON that breaks off must give null, not an exception.
        preferences.setString("user_offline_data", "{\"user_details\":");
        Assert.Null(Restart().getUserOfflineData());
    }

    [Fact]
    public void First_steps_are_kept()
    {
        Found();
        var store = Restart();
        Assert.True(store.checkWhetherOfflineOnBoardingAuctionIsPending());

        // The bought player goes to the front of the list, is selected, and ends the pending
        // auction. His batting stars also fill the stars against spin, and the strength grows by
        // them: 16.09 + 9.63 = 25.72.
        store.addFakeAuctionPlayer(new() { id = 101, skill_index = 29157, batting_stars = 9.63f, bowling_stars = 4.59f });
        store.addGymSlotsGivenToPlayer(new() { id = 3, gym_slots_given = 2 });

        var data = Restart().getUserOfflineData()!;
        Assert.False(store.checkWhetherOfflineOnBoardingAuctionIsPending());
        Assert.Equal((101, true, 9.63f), (data.players_list[0].id, data.players_list[0].is_selected, data.players_list[0].batting_vs_spin_stars));
        Assert.Equal(25.72f, data.user_details.batting_strength, .01f);
        Assert.Equal(2, data.players_list.Single(player => player.id == 3).gym_slots_given);
    }

    /// <summary>
    /// Founding also saves the club, so tests may ignore the result and go on with Restart.
    /// </summary>
    UserOfflineData Found(int country_id = 4, ulong seed = 1) =>
        new OffLineDataHelper(preferences, new Dice(seed)).initialiseUserOfflineData("Niamh", "Harbour Hawks", 204, country_id, "42", "7", "Kent");

    OffLineDataHelper Restart() => new(preferences, new Dice(2));
}
