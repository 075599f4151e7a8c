namespace Vantrel.Server.Tests;

public sealed class ScoutTests : ManagerTests
{
    ScoutPageData Page() => Game.Ask(ApiHelper.YouthScoutPageUrl());

    RecruitPlayerData Call(int rarity) => Game.Ask(ApiHelper.PullScoutPlayerUrl(rarity));

    void Give(int rarity, int shirts, int talent = 0)
    {
        var gains = World.Managers.Change(Manager).Scouting.Of(rarity);
        (gains.Shirts, gains.Talent) = (gains.Shirts + shirts, talent);
        World.Commit();
    }

    [Fact]
    public void A_shirt_calls_a_player_who_waits_until_he_is_signed_or_sold()
    {
        Assert.Equal("ERROR", Call(2).Status);
        Assert.Equal("ERROR", Call(4).Status);
        Give(2, shirts: 2, talent: 400);
        // everybody has one common shirt to begin with
        Assert.Equal([true, true, false], Page().ScoutPlayersData.Select(level => level.CanScout));

        var recruit = Call(2).NewRecruit;
        Assert.InRange(recruit.Player.Age, 17 * 70 + 35, 18 * 70);
        Assert.Equal("ERROR", Call(2).Status);
        Assert.Equal(recruit.Id, Assert.Single(Page().YouthScoutData.WaitingRecruitedPlayers).Id);

        var club = World.Clubs[Manager.ClubId];
        long money = club.Money;
        int playerId = Game.Ask(ApiHelper.SignYouthPlayerUrl(recruit.Id)).PlayerId;
        Assert.Contains(playerId, club.PlayerIds);
        Assert.Equal(money - recruit.SigningBonus, club.Money);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.SellThePlayerBackToTheSystem(recruit.Id)).Status);

        var other = Call(2).NewRecruit;
        money = club.Money;
        Game.Ask(ApiHelper.SellThePlayerBackToTheSystem(other.Id));
        Assert.Equal(money + other.Player.RecommendedPrice, club.Money);
        Assert.Null(World.Cricketers.Find(other.Player.Id));
        Assert.Empty(Page().YouthScoutData.WaitingRecruitedPlayers);
    }

    [Fact]
    public void Rare_shirts_talent_and_points_find_better_players()
    {
        float Best(int rarity, int talent, int points = 0)
        {
            const int Tries = 30;
            float stars = 0;
            for (int i = 0; i < Tries; i++)
            {
                Give(rarity, shirts: 1, talent);
                Manager.Scouting.Points = new() { BattingSeam = points, BattingSpin = points, BowlingMain = points };
                var player = Call(rarity).NewRecruit;
                stars += Math.Max(player.Player.BattingStars, player.Player.BowlingStars);
                Game.Ask(ApiHelper.SellThePlayerBackToTheSystem(player.Id));
            }
            return stars / Tries;
        }
        float common = Best(1, 0), talented = Best(1, 1000), epic = Best(3, 0), taught = Best(1, 0, points: 10);
        Assert.True(talented > common * 1.4f && epic > common * 1.4f && taught > common + .5f, $"{common}, {talented}, {epic}, {taught}");
    }

    [Fact]
    public void Members_say_whom_the_scout_looks_for()
    {
        var wishes = ApiHelper.SaveScoutPreferencesUrl("SPIN", "LHB", 1, 102);
        Assert.Equal("ERROR", Game.Ask(wishes).Status);
        Game.Ask(ApiHelper.BuyForPracticeMoney("membership_3"));
        Assert.Equal("SUCCESS", Game.Ask(wishes).Status);
        Assert.Equal(102, Page().YouthScoutData.SelectedYouthPreferenceCountryAndRegionDetails.Regions[0].Id);

        Give(1, shirts: 1);
        var player = Call(1).NewRecruit.Player;
        Assert.Equal(("Left-hand", "Spin", 1), (player.BattingStyle, BowlingStyles.Kind(player.BowlingStyle), player.CountryId));
    }
}
