/*
 * Founds clubs with OfflineClub and checks the squad, the money and what survives in the
 * preferences. CreateClub founds and saves a club in one step; Restart opens the same preferences
 * with a new OfflineClub, whose Data is then the saved club or null. Players are drawn with seeded
 * dice, so a test repeats exactly, and rules about random players are tried on fifty seeds.
 */
namespace Vantrel.Core.Tests;

/// <summary>Tests the club that a new manager founds before he has an account on a server.</summary>
public class OfflineClubTests
{
    /// <summary>
    /// The tests look players' countries up by ID in Countries.Create, so these numbers must match
    /// its entries.
    /// </summary>
    const int India = 1;
    const int England = 4;
    const int Ireland = 11;
    const int Nepal = 153;

    const int Crest = 42;
    const int ShirtDesign = 7;

    /// <summary>
    /// Fresh for each test case, as xUnit creates the class anew; within a test, CreateClub and
    /// Restart share it.
    /// </summary>
    readonly MemoryPreferences preferences = new();

    /// <summary>
    /// The crest and the shirt are passed as texts, as Create expects. Calling this again with the
    /// same arguments draws the same squad.
    /// </summary>
    OfflineClubData CreateClub(int countryId = England, ulong seed = 1) =>
        new OfflineClub(preferences, new Dice(seed)).Create(
            managerName: "Niamh",
            teamName: "Harbour Hawks",
            selectedRegionId: 204,
            selectedCountryId: countryId,
            selectedLogoNumber: $"{Crest}",
            selectedShirtNumber: $"{ShirtDesign}",
            selectedRegionName: "Kent"
        );

    /// <summary>Starts the game again, so that it reads the club from the preferences.</summary>
    OfflineClub Restart() => new(preferences, new Dice(2));

    [Fact]
    public void A_new_club_has_twelve_players_and_five_of_them_are_selected()
    {
        var players = CreateClub().PlayersList;

        // Assert.Equal minds the order, so this also fixes that IDs count up from 1 along the
        // list; the selected players are the first five.
        Assert.Equal(Enumerable.Range(1, 12), players.Select(player => player.Id));
        var selectedPlayers = players.Where(player => player.IsSelected);
        Assert.Equal(Enumerable.Range(1, 5), selectedPlayers.Select(player => player.Id));
    }

    /// <summary>A server gives the club its ID later.</summary>
    [Fact]
    public void Players_of_a_new_club_wear_its_shirt_but_have_no_team_ID_yet()
    {
        var players = CreateClub().PlayersList;

        // Assert.All passes on an empty list, so an empty squad has to be ruled out first.
        Assert.NotEmpty(players);
        Assert.All(players, player =>
        {
            Assert.Equal(ShirtDesign, player.ShirtType);
            Assert.Equal(-1, player.TeamId);
        });
    }

    [Fact]
    public void A_new_club_has_its_crest_and_some_money()
    {
        var manager = CreateClub().CurrentUserData;

        Assert.Equal($"logo_{Crest}", manager.ClubLogoUrl);
        Assert.Equal(500_000, manager.Money);
        Assert.Equal(15_000_000, manager.NetWorth);
    }

    /// <summary>The strength is the sum of all players' stars.</summary>
    [Fact]
    public void A_new_club_has_the_strength_of_a_starting_squad()
    {
        var details = CreateClub(Ireland).FoundingDetails;

        // The strengths are sums of floats, so they are compared within half of the last digit
        // shown: 16.09 accepts about 16.085 to 16.095.
        Assert.Equal(16.09f, details.BattingStrength, .005f);
        Assert.Equal(16.69f, details.BowlingStrength, .005f);
    }

    [Fact]
    public void A_new_club_is_still_there_after_a_restart()
    {
        var club = CreateClub();

        // Restart uses another seed, so a club that was drawn again instead of loaded would
        // differ.
        var loadedClub = Restart().Data;

        Assert.NotNull(loadedClub);
        // Comparing the JSON covers all that is saved, without a list of fields to maintain here.
        Assert.Equal(club.EncodeToJson(), loadedClub.EncodeToJson());
    }

    [Theory]
    [InlineData(Ireland)]
    [InlineData(India)]
    [InlineData(Nepal)]
    public void All_players_but_one_come_from_the_clubs_country(int countryId)
    {
        const int ForeignerCategory = 3;
        for (ulong seed = 0; seed < 50; seed++)
        {
            var players = CreateClub(countryId, seed).PlayersList;

            var natives = players.Where(player => player.CategoryNumber != ForeignerCategory).ToList();
            // Exactly one player may have the foreigners' category: of twelve, eleven must be
            // natives. The foreigner's own country is not checked here.
            Assert.Equal(players.Count - 1, natives.Count);
            Assert.All(natives, player => Assert.Equal(countryId, player.CountryId));
        }
    }

    [Theory]
    [InlineData(Ireland)]
    [InlineData(India)]
    [InlineData(Nepal)]
    public void Players_have_a_first_and_a_last_name(int countryId)
    {
        var players = CreatePlayersOfFiftyClubs(countryId);

        Assert.NotEmpty(players);
        // Exactly two words with one space between them: "Ann Lee" passes, "Ann" and "Ann van Lee"
        // do not. This catches a country whose lists of names lack an entry or hold a stray space.
        Assert.All(players, player => Assert.Matches(@"^\S+ \S+$", player.Name));
    }

    [Theory]
    [InlineData(Ireland)]
    [InlineData(India)]
    [InlineData(Nepal)]
    public void Players_come_from_a_region_of_their_country(int countryId)
    {
        var countries = Countries.Create();

        var players = CreatePlayersOfFiftyClubs(countryId);

        Assert.NotEmpty(players);
        Assert.All(players, player =>
        {
            // Looked up by the player and not by the club, because one player of each squad may be
            // a foreigner.
            var country = countries.Single(country => country.Id == player.CountryId);
            Assert.Equal(country.Name, player.Country);
            // Assert.Single also fails if two regions of a country share a name, in which case the
            // name would not settle the ID.
            var region = Assert.Single(country.Regions, region => region.Name == player.Region);
            Assert.Equal(region.Id, player.RegionId);
        });
    }

    /// <summary>
    /// Gives 600 players, twelve for each seed from 0 to 49. It takes them from the clubs that
    /// Create returns, so it does not matter what the preferences hold afterwards.
    /// </summary>
    List<Player> CreatePlayersOfFiftyClubs(int countryId) =>
        [.. Enumerable.Range(0, 50).SelectMany(seed => CreateClub(countryId, (ulong)seed).PlayersList)];

    /// <summary>New managers can found a club before they have an account on a server.</summary>
    [Fact]
    public void Offline_club_is_ignored_once_the_manager_has_an_account()
    {
        CreateClub();
        // Shows that the club can be loaded before the token is set, so that the null below is
        // owed to the token.
        Assert.NotNull(Restart().Data);

        preferences.SetString("auth_token", "t");

        Assert.Null(Restart().Data);
    }

    [Fact]
    public void A_deleted_offline_club_is_gone_after_a_restart()
    {
        CreateClub();

        // Founding, deleting and loading are done by three different instances, so the deletion
        // has to reach the preferences and not just one object's memory.
        Restart().Delete();

        Assert.Null(Restart().Data);
    }

    [Fact]
    public void A_damaged_offline_club_is_ignored()
    {
        // The text breaks off after the colon. The key must be the one that OfflineClub reads,
        // since under another name Data would be null anyway and the test would prove nothing.
        preferences.SetString("user_offline_data", "{\"user_details\":");
        Assert.Null(Restart().Data);
    }
}
