namespace Vantrel.Core.Tests;

public class OfflineClubTests
{
    readonly MemoryPreferences preferences = new();

    [Fact]
    public void A_new_club_is_saved_with_its_squad_and_balance()
    {
        var data = CreateClub(countryId: 11);

        Assert.Equal(Enumerable.Range(1, 12), data.PlayersList.Select(player => player.Id));
        Assert.Equal(
            Enumerable.Range(1, 5),
            data.PlayersList.Where(player => player.IsSelected).Select(player => player.Id)
        );
        Assert.All(data.PlayersList, player => Assert.Equal((-1, 7), (player.TeamId, player.ShirtType)));
        Assert.Equal(
            (500_000, 15_000_000, "logo_42"),
            (data.CurrentUserData.Money, data.CurrentUserData.NetWorth, data.CurrentUserData.ClubLogoUrl)
        );
        Assert.Equal(
            (16.09f, 16.69f),
            (MathF.Round(data.FoundingDetails.BattingStrength, 2), MathF.Round(data.FoundingDetails.BowlingStrength, 2))
        );
        Assert.Equal(data.EncodeToJson(), Restart().Data!.EncodeToJson());
    }

    [Theory]
    [InlineData(11)]
    [InlineData(1)]
    [InlineData(153)]
    public void All_players_but_one_come_from_the_clubs_country(int countryId)
    {
        var countries = Countries.Create();
        for (ulong seed = 0; seed < 50; seed++)
            foreach (var player in CreateClub(countryId, seed).PlayersList)
            {
                if (player.CategoryNumber != 3)
                    Assert.Equal(countryId, player.CountryId);
                var country = countries.Single(country => country.Id == player.CountryId);
                Assert.Equal(country.Name, player.Country);
                Assert.Contains(country.Regions, region =>
                    (region.Id, region.Name) == (player.RegionId, player.Region)
                );
                Assert.Matches(@"^\S+ \S+$", player.Name);
            }
    }

    [Fact]
    public void Offline_club_is_ignored_once_the_manager_has_an_account()
    {
        CreateClub();
        preferences.SetString("auth_token", "t");
        Assert.Null(Restart().Data);
    }

    [Fact]
    public void A_deleted_or_damaged_offline_club_reads_as_null()
    {
        CreateClub();
        Restart().Delete();
        Assert.Null(Restart().Data);
        preferences.SetString("user_offline_data", "{\"user_details\":");
        Assert.Null(Restart().Data);
    }

    OfflineClubData CreateClub(int countryId = 4, ulong seed = 1) =>
        new OfflineClub(preferences, new Dice(seed)).Create(
            "Niamh",
            "Harbour Hawks",
            204,
            countryId,
            "42",
            "7",
            "Kent"
        );

    OfflineClub Restart() => new(preferences, new Dice(2));
}
