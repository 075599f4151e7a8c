namespace Vantrel.Server.Tests;

/// <summary>Tests clubs that move here from another server.</summary>
public class ClubImporterTests
{
    [Theory, InlineData("big_boss", "big_boss_2"), InlineData("Abcdefghij Klmnopqrs", "Abcdefghij Klmnopq 2")]
    public void Manager_with_a_taken_name_gets_a_free_and_valid_one(string name, string free)
    {
        using var server = new TestServer();
        server.Game.SignUp(GameClient.CreateClubData(name, "York Rams", 2));
        Assert.Equal(free, server.World.Names.UniqueForManager(name));
        Assert.Equal("", NameRules.CheckManager(free));
    }

    [Fact]
    public void Moved_club_arrives_complete_and_only_once_despite_a_repeated_request()
    {
        using var old = new TestServer();
        using var wanted = new TestServer();
        old.Game.SignUp();
        var (manager, club) = FindManager(old.World);
        old.World.Managers.Edit(manager);
        old.World.Clubs.Edit(club);
        old.World.Shop.BuyForPracticeMoney(manager, PracticePackages.Glintcoins[^1].Label);
        old.World.Shop.BuyForPracticeMoney(manager, PracticePackages.Memberships[0].Name);
        old.World.CoachCards.Draw(manager, 3);
        old.World.PowerUps.Give(manager);
        old.World.DailyKits.Open(manager);
        old.World.Actions.Record(manager, Actions.FiveOverWin);
        (manager.FiveOvers.Matches, manager.FiveOvers.Wins, manager.FiveOvers.Chases) = (30, 21, 2);
        (manager.FiveOvers.PlayerIds, manager.Steps.Paid, manager.News.Introduced) =
            ([.. club.PlayerIds.AsEnumerable().Reverse().Take(FiveOverSides.Size)], [.. Enumerable.Range(1, 14)], ["NEWBIE_AUCTION_PUSH"]);
        (manager.Tour.Stars, manager.Academy.FreeWeeks, manager.Trade.HasBought, manager.FiveOvers.MoneyOfSeason) = ([3, 1], 1, true, 20_000);
        old.World.Achievements.Swap(manager, 1, 7);
        (manager.Email, manager.PasswordHash) = ("ann@example.org", Passwords.Hash("correct horse"));
        (manager.Reputation, club.Rating, club.Money, club.StadiumName) = (612, 905, 7_654_321, "The Den");
        old.World.Stadiums.AddSeats(club, 300);
        var second = old.World.Cricketers.Edit(old.World.Cricketers[club.PlayerIds[1]]);
        (second.Fitness, second.Form, second.BattingSeam, second.Traits) = (5432, 5500, 9123, [new() { Type = "miser", Level = 2 }]);
        var usual = AutoLineup.Choose(old.World.SquadOf(club), new(), temper: 0);
        usual.CaptainId = usual.BattingPositions[0].PlayerId;
        old.World.Lineups.Save(club, 0, Lineups.Usual, usual, usual);
        old.World.Commit();

        // a manager on the new server has the same names already
        new GameClient { ServerUrl = wanted.Game.ServerUrl }.SignUp();
        Move();
        // the response was lost, and the manager has played on at the old server, while the club at the new one has earned money
        wanted.World.Bank.Pay(wanted.World.Clubs[wanted.World.Managers.Single(one => one.Name == "Ann Lee 2").ClubId], 5000, MoneyKind.League, "Round 1");
        wanted.World.Commit();
        var bought = old.World.Squads.AddYouth(club, 4, 18 * Player.DaysAYear);
        old.World.Bank.Pay(club, -250_000, MoneyKind.Auction, bought.Name);
        old.World.Commit();
        wanted.Game.Token = Move().AuthToken;

        Assert.Equal(2, wanted.World.Managers.Count(one => !one.IsComputer));
        var moved = wanted.World.Managers.Single(one => one.Name == "Ann Lee 2");
        var there = wanted.World.Clubs[moved.ClubId];
        Assert.True(wanted.World.Qualifiers.HasApplied(there) || there.LeagueId != 0);
        Assert.True(moved.IsOnline(wanted.World.Clock.Unix), "Who sees him come sees him there");
        Assert.Contains(wanted.World.Notices.Of(moved), notice => notice.Message.StartsWith("Somebody here had your name"));
        Assert.Equal(("Leeds Lions 2", club.Logo, club.Money, 2800, "The Den", 905),
            (there.Name, there.Logo, there.Money, there.Seats, there.StadiumName, there.Rating));
        Assert.Empty(wanted.World.Bank.PaymentsOf(there, Coin.Money));
        Assert.Equal(Books(manager), Books(moved));
        Assert.Equal(3, Assert.Single(wanted.World.CoachCards.Of(moved)).Level);

        // the players have kept their values, and whatever refers to a player still refers to the same one
        var (before, after) = (old.World.PlayersOf(club), wanted.World.PlayersOf(there));
        Assert.Equal(before.ConvertAll(Facts), after.ConvertAll(Facts));
        Assert.Equal(("miser", 2), (after[1].Traits[0].Type, after[1].Traits[0].Level));
        Assert.Equal(NamesOf(before, manager.FiveOvers.PlayerIds), NamesOf(after, moved.FiveOvers.PlayerIds));
        Assert.Equal(NamesOf(before, [usual.CaptainId]), NamesOf(after, [wanted.World.Lineups.Find(there, Lineups.Usual)!.First.CaptainId]));
        Assert.Equal("SUCCESS", wanted.Game.Send(ApiHelper.LogIn(new(), "ann@example.org", "correct horse")).Status);

        CompleteTutorialResponse Move() => ImportClub(wanted, ClubExport.Write(manager, old.World));

        // compared as text, so that lists count too, and without IDs and names, which differ between the servers
        static string Books(Manager manager)
        {
            var books = Json.CreateFromJson<Manager>(manager.EncodeToJson());
            (books.Id, books.ClubId, books.Name, books.JoinedAt, books.FoundersMark, books.PasswordHash, books.Sessions) = (0, 0, "", 0, "", "", []);
            books.FiveOvers.PlayerIds = [];
            return books.EncodeToJson();
        }

        static (string, int, int, int, int, int) Facts(Cricketer player) =>
            (player.Name, player.JerseyNumber, player.BattingSeam, player.BowlingMain, player.Form, player.Fitness);

        static List<string> NamesOf(List<Cricketer> squad, List<int> ids) => ids.ConvertAll(id => squad.Single(player => player.Id == id).Name);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Manipulated_data_of_a_moved_club_bring_no_advantage(bool sells)
    {
        using var old = new TestServer();
        using var wanted = new TestServer(sells: sells);
        old.Game.SignUp();
        var (manager, club) = FindManager(old.World);
        var record = ClubExport.Write(manager, old.World);
        var forged = Json.CreateFromJson<ClubExport>(record.Papers);
        var (liar, his) = (forged.Manager, forged.Club);
        (liar.IsComputer, liar.Id, liar.Reputation, liar.Glintcoins, liar.BoughtGlintcoins, liar.MemberUntil) =
            (true, 1, int.MaxValue, int.MaxValue, int.MaxValue, long.MaxValue);
        (liar.FiveOvers.Wins, liar.Logins.DaysInARow, liar.Friends.Rewards, liar.Email, liar.PasswordHash) =
            (int.MaxValue, 99, 99, "ann@example.org", "2000000000.AA==.AA==");
        (his.Money, his.Seats, his.PitchId, his.Rating, his.LeagueId, his.StadiumName) = (long.MaxValue, int.MaxValue, 77, int.MaxValue, 1, new('x', 999));
        foreach (var player in forged.Players)
            (player.Name, player.BattingSeam, player.BattingSpin, player.Form, player.BornAt, player.Traits) =
                ("<b>x</b>", int.MaxValue, int.MaxValue, int.MaxValue, long.MinValue, [new() { Type = "god", Level = 9 }]);
        // all players are studying, so that nobody could play
        foreach (var player in forged.Players) (player.Studies, player.StudiesUntil) = ("dasher", long.MaxValue / 4);
        // copies of one player would leave the club without the others
        forged.Players.InsertRange(0, Enumerable.Repeat(forged.Players[0], SquadSizes.MaxPlayers));
        liar.News.Introduced = [new('x', 1_000_000)];
        record.Papers = forged.EncodeToJson();
        // a repeated request brings no advantage either
        ImportClub(wanted, record);
        ImportClub(wanted, record);
        wanted.Game.Token = ImportClub(wanted, record).AuthToken;

        var (moved, there) = FindManager(wanted.World);
        Assert.Equal((3000 + ClubRules.JoinReputation, 2400, "", ""), (moved.Reputation, there.Rating, moved.PasswordHash, there.StadiumName));
        Assert.Equal(club.PlayerIds.Count, there.PlayerIds.Count);
        if (!sells) Assert.Equal((3_000_000, 250, 0, 5000), (there.Money, moved.Glintcoins, moved.MemberUntil, there.Seats));
        Assert.All(wanted.World.PlayersOf(there), player =>
        {
            Assert.DoesNotContain('<', player.Name);
            Assert.Empty(player.Traits);
            Assert.InRange(player.BattingSeam, 0, sells ? SkillPoints.Max : 8000);
            Assert.InRange(PlayerCards.AgeInDays(player, wanted.World.Now), 16 * Player.DaysAYear, 40 * Player.DaysAYear);
        });
        // the world goes on without errors
        wanted.Advance(TimeSpan.FromHours(1));
        Assert.Equal("SUCCESS", wanted.Game.Send(ApiHelper.RefreshDashboard()).Status);
        Assert.Empty(wanted.LogLines);
        int had = moved.Glintcoins;
        wanted.World.Bank.PayGlintcoins(moved, 110, "Earned");
        wanted.World.Commit();
        Assert.Equal(had + 110, moved.Glintcoins);
        Assert.InRange(moved.EncodeToJson().Length, 0, 100_000);
    }

    [Theory, InlineData(1), InlineData(5)]
    public void Moved_club_pays_no_more_salaries_than_a_new_one(int better)
    {
        using var old = new TestServer();
        using var wanted = new TestServer();
        old.Game.SignUp();
        var (manager, club) = FindManager(old.World);
        foreach (var player in old.World.PlayersOf(club)) old.World.Cricketers.Edit(player).ScaleSkills(better);
        old.World.Commit();
        // a new manager who has just joined only shares a league with the moved club if it isn't much stronger
        var friend = new GameClient { ServerUrl = wanted.Game.ServerUrl };
        friend.SignUp();
        friend.JoinLeague();
        wanted.Advance(TimeSpan.FromSeconds(5));
        wanted.Game.Token = ImportClub(wanted, ClubExport.Write(manager, old.World)).AuthToken;
        wanted.Advance(TimeSpan.FromMinutes(1));
        var (newcomer, there) = (FindManager(wanted.World).Club, wanted.World.Clubs[wanted.World.Managers.Last(one => !one.IsComputer).ClubId]);
        Assert.Equal(better == 1, newcomer.LeagueId == there.LeagueId);
        Assert.DoesNotContain(0, new[] { newcomer.LeagueId, there.LeagueId });

        var bank = wanted.World.Bank;
        long usual = bank.SalariesOf(newcomer);
        Assert.Equal(better == 1, bank.SalariesOf(there) == usual);
        Assert.Equal(usual, bank.SalariesPaidBy(there));
        wanted.Advance(TimeSpan.FromHours(2));
        Assert.InRange(-Assert.Single(bank.PaymentsOf(there, Coin.Money), payment => payment.Category == MoneyKind.Wages).Amount, 1, 2 * usual);

        // players who are bought after the move cost their full salary
        var star = wanted.World.Squads.AddYouth(wanted.World.Clubs.Edit(there), 20, 25 * Player.DaysAYear);
        Assert.InRange(bank.SalariesPaidBy(there), Ratings.Salary(star), Ratings.Salary(star) + 2 * usual);
        wanted.World.Commit();
    }

    static (Manager Manager, Club Club) FindManager(World world)
    {
        var manager = world.Managers.First(one => !one.IsComputer);
        return (manager, world.Clubs[manager.ClubId]);
    }

    static CompleteTutorialResponse ImportClub(TestServer server, UserOfflineData record) => server.Game.Send(
        ApiHelper.RegisterPlayedClub(new() { DeviceId = "other" }, record.EncodeToJson()));
}
