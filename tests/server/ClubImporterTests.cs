namespace Vantrel.Server.Tests;

/// <summary>Tests clubs that move from one server to another.</summary>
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
        using var target = new TestServer();
        old.Game.SignUp();
        var (manager, club) = FindManager(old.World);
        old.World.Managers.Edit(manager);
        old.World.Clubs.Edit(club);
        old.World.Shop.BuyForPracticeMoney(manager, PracticePackages.Glintcoins[^1].ProductId);
        old.World.Shop.BuyForPracticeMoney(manager, PracticePackages.Memberships[0].ProductId);
        old.World.CoachCards.Draw(manager, 3);
        old.World.PowerUps.Give(manager);
        old.World.DailyKits.Open(manager);
        old.World.Actions.Record(manager, Actions.FiveOverWin);
        manager.FiveOvers.Matches = 30;
        manager.FiveOvers.Wins = 21;
        manager.FiveOvers.Chases = 2;
        manager.FiveOvers.PlayerIds = [.. club.PlayerIds.AsEnumerable().Reverse().Take(FiveOverSides.Size)];
        manager.Steps.Paid = [.. Enumerable.Range(1, 14)];
        manager.News.Introduced = ["NEWBIE_AUCTION_PUSH"];
        manager.Tour.Stars = [3, 1];
        manager.Academy.FreeWeeks = 1;
        manager.Trade.HasBought = true;
        manager.FiveOvers.MoneyOfSeason = 20_000;
        old.World.Achievements.Swap(manager, 1, 7);
        manager.Email = "ann@example.org";
        manager.PasswordHash = Passwords.Hash("correct horse");
        manager.Reputation = 612;
        club.Rating = 905;
        club.Money = 7_654_321;
        club.StadiumName = "The Den";
        old.World.Stadiums.AddSeats(club, 300);
        var second = old.World.Cricketers.Edit(old.World.Cricketers[club.PlayerIds[1]]);
        second.Fitness = 5432;
        second.Form = 5500;
        second.BattingSeam = 9123;
        second.Traits = [new() { Type = "miser", Level = 2 }];
        var usual = AutoLineup.Choose(old.World.SquadOf(club), new(), temper: 0);
        usual.CaptainId = usual.BattingPositions[0].PlayerId;
        old.World.Lineups.Save(club, 0, Lineups.Usual, usual, usual);
        old.World.Commit();

        // another manager on the new server already has these names
        new GameClient { ServerUrl = target.Game.ServerUrl }.SignUp();
        Import();
        // the response to this import is lost, so the manager goes on playing on the old server, while the imported
        // club earns money on the new one
        target.World.Bank.Pay(
            target.World.Clubs[target.World.Managers.Single(one => one.Name == "Ann Lee 2").ClubId],
            5000,
            MoneyKind.League,
            "Round 1"
        );
        target.World.Commit();
        var bought = old.World.Squads.AddYouth(club, 4, 18 * Player.DaysAYear);
        old.World.Bank.Pay(club, -250_000, MoneyKind.Auction, bought.Name);
        old.World.Commit();
        target.Game.Token = Import().AuthToken;

        Assert.Equal(2, target.World.Managers.Count(one => !one.IsComputer));
        var moved = target.World.Managers.Single(one => one.Name == "Ann Lee 2");
        var newClub = target.World.Clubs[moved.ClubId];
        Assert.True(target.World.Qualifiers.HasApplied(newClub) || newClub.LeagueId != 0);
        Assert.True(moved.IsOnline(target.World.Clock.Unix), "Who sees him come sees him there");
        Assert.Contains(target.World.Notices.Of(moved), notice =>
            notice.Message.StartsWith("Your name, or your club's")
        );
        Assert.Equal(
            ("Leeds Lions 2", club.Logo, club.Money, 2800, "The Den", 905),
            (newClub.Name, newClub.Logo, newClub.Money, newClub.Seats, newClub.StadiumName, newClub.Rating)
        );
        Assert.Empty(target.World.Bank.PaymentsOf(newClub, PaymentCurrency.Money));
        Assert.Equal(Books(manager), Books(moved));
        Assert.Equal(3, Assert.Single(target.World.CoachCards.Of(moved)).Level);

        // the players keep their values, and the line-ups still name the same players
        var before = old.World.PlayersOf(club);
        var after = target.World.PlayersOf(newClub);
        Assert.Equal(before.ConvertAll(Facts), after.ConvertAll(Facts));
        Assert.Equal(("miser", 2), (after[1].Traits[0].Type, after[1].Traits[0].Level));
        Assert.Equal(NamesOf(before, manager.FiveOvers.PlayerIds), NamesOf(after, moved.FiveOvers.PlayerIds));
        Assert.Equal(
            NamesOf(before, [usual.CaptainId]),
            NamesOf(after, [target.World.Lineups.Find(newClub, Lineups.Usual)!.First.CaptainId])
        );
        Assert.Equal("SUCCESS", target.Game.Send(ApiHelper.LogIn(new(), "ann@example.org", "correct horse")).Status);

        RegistrationResponse Import() => ImportClub(target, ClubExport.Write(manager, old.World));

        // the manager's data as text, so that lists are compared too. IDs and names are left out, because they differ
        // between the servers
        static string Books(Manager manager)
        {
            var books = Json.CreateFromJson<Manager>(manager.EncodeToJson());
            books.Id = 0;
            books.ClubId = 0;
            books.Name = "";
            books.JoinedAt = 0;
            books.FoundersMark = "";
            books.PasswordHash = "";
            books.Sessions = [];
            books.FiveOvers.PlayerIds = [];
            return books.EncodeToJson();
        }

        static (string, int, int, int, int, int) Facts(Cricketer player) =>
            (player.Name, player.ShirtNumber, player.BattingSeam, player.BowlingMain, player.Form, player.Fitness);

        static List<string> NamesOf(List<Cricketer> squad, List<int> ids) =>
            ids.ConvertAll(id => squad.Single(player => player.Id == id).Name);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Manipulated_data_of_a_moved_club_brings_no_advantage(bool sells)
    {
        using var old = new TestServer();
        using var target = new TestServer(sells: sells);
        old.Game.SignUp();
        var (manager, club) = FindManager(old.World);
        var record = ClubExport.Write(manager, old.World);
        var forged = Json.CreateFromJson<ClubExport>(record.ExportedClubJson);
        var forgedManager = forged.Manager;
        var forgedClub = forged.Club;
        forgedManager.IsComputer = true;
        forgedManager.Id = 1;
        forgedManager.Reputation = int.MaxValue;
        forgedManager.Glintcoins = int.MaxValue;
        forgedManager.BoughtGlintcoins = int.MaxValue;
        forgedManager.MemberUntil = long.MaxValue;
        forgedManager.FiveOvers.Wins = int.MaxValue;
        forgedManager.Logins.DaysInARow = 99;
        forgedManager.Friends.Rewards = 99;
        forgedManager.Email = "ann@example.org";
        forgedManager.PasswordHash = "2000000000.AA==.AA==";
        forgedClub.Money = long.MaxValue;
        forgedClub.Seats = int.MaxValue;
        forgedClub.PitchId = 77;
        forgedClub.Rating = int.MaxValue;
        forgedClub.LeagueId = 1;
        forgedClub.StadiumName = new('x', 999);
        foreach (var player in forged.Players)
        {
            player.Name = "<b>x</b>";
            player.BattingSeam = int.MaxValue;
            player.BattingSpin = int.MaxValue;
            player.Form = int.MaxValue;
            player.BornAt = long.MinValue;
            player.Traits = [new() { Type = "god", Level = 9 }];
        }
        // all players are studying, so nobody could play
        foreach (var player in forged.Players)
        {
            player.StudiedTrait = "dasher";
            player.StudiesUntil = long.MaxValue / 4;
        }
        // copies of one player would leave no room for the others
        forged.Players.InsertRange(0, Enumerable.Repeat(forged.Players[0], SquadSizes.MaxPlayers));
        forgedManager.News.Introduced = [new('x', 1_000_000)];
        record.ExportedClubJson = forged.EncodeToJson();
        // importing the club several times must bring no advantage
        ImportClub(target, record);
        ImportClub(target, record);
        target.Game.Token = ImportClub(target, record).AuthToken;

        var (moved, newClub) = FindManager(target.World);
        Assert.Equal(
            (3000 + ClubRules.JoinReputation, 2400, "", ""),
            (moved.Reputation, newClub.Rating, moved.PasswordHash, newClub.StadiumName)
        );
        Assert.Equal(club.PlayerIds.Count, newClub.PlayerIds.Count);
        if (!sells)
            Assert.Equal(
                (3_000_000, 250, 0, 5000),
                (newClub.Money, moved.Glintcoins, moved.MemberUntil, newClub.Seats)
            );
        Assert.All(target.World.PlayersOf(newClub), player =>
        {
            Assert.DoesNotContain('<', player.Name);
            Assert.Empty(player.Traits);
            Assert.InRange(player.BattingSeam, 0, sells ? SkillPoints.Max : 8000);
            Assert.InRange(
                PlayerCards.AgeInDays(player, target.World.Now),
                16 * Player.DaysAYear,
                40 * Player.DaysAYear
            );
        });
        // the world keeps running without errors after the import
        target.Advance(TimeSpan.FromHours(1));
        Assert.Equal("SUCCESS", target.Game.Send(ApiHelper.RefreshDashboard()).Status);
        Assert.Empty(target.LogLines);
        int before = moved.Glintcoins;
        target.World.Bank.PayGlintcoins(moved, 110, "Earned");
        target.World.Commit();
        Assert.Equal(before + 110, moved.Glintcoins);
        Assert.InRange(moved.EncodeToJson().Length, 0, 100_000);
    }

    [Theory, InlineData(1), InlineData(5)]
    public void Moved_club_pays_no_higher_salaries_than_a_new_one(int skillFactor)
    {
        using var old = new TestServer();
        using var target = new TestServer();
        old.Game.SignUp();
        var (manager, club) = FindManager(old.World);
        foreach (var player in old.World.PlayersOf(club))
            old.World.Cricketers.Edit(player).ScaleSkills(skillFactor);
        old.World.Commit();
        // this new manager is put in the same league as the moved club, unless that club is much stronger
        var friend = new GameClient { ServerUrl = target.Game.ServerUrl };
        friend.SignUp();
        friend.JoinLeague();
        target.Advance(TimeSpan.FromSeconds(5));
        target.Game.Token = ImportClub(target, ClubExport.Write(manager, old.World)).AuthToken;
        target.Advance(TimeSpan.FromMinutes(1));
        var newcomer = FindManager(target.World).Club;
        var movedClub = target.World.Clubs[target.World.Managers.Last(one => !one.IsComputer).ClubId];
        Assert.Equal(skillFactor == 1, newcomer.LeagueId == movedClub.LeagueId);
        Assert.DoesNotContain(0, new[] { newcomer.LeagueId, movedClub.LeagueId });

        var bank = target.World.Bank;
        long usual = bank.SalariesOf(newcomer);
        Assert.Equal(skillFactor == 1, bank.SalariesOf(movedClub) == usual);
        Assert.Equal(usual, bank.SalariesPaidBy(movedClub));
        target.Advance(TimeSpan.FromHours(2));
        Assert.InRange(
            -Assert
                .Single(bank.PaymentsOf(movedClub, PaymentCurrency.Money), payment =>
                    payment.Category == MoneyKind.Salaries
                )
                .Amount,
            1,
            2 * usual
        );

        // players who are bought after the move cost their full salary
        var star = target.World.Squads.AddYouth(target.World.Clubs.Edit(movedClub), 20, 25 * Player.DaysAYear);
        Assert.InRange(bank.SalariesPaidBy(movedClub), Ratings.Salary(star), Ratings.Salary(star) + 2 * usual);
        target.World.Commit();
    }

    static (Manager Manager, Club Club) FindManager(World world)
    {
        var manager = world.Managers.First(one => !one.IsComputer);
        return (manager, world.Clubs[manager.ClubId]);
    }

    static RegistrationResponse ImportClub(TestServer server, OfflineClubData record) =>
        server.Game.Send(ApiHelper.RegisterPlayedClub(new() { DeviceId = "other" }, record.EncodeToJson()));
}
