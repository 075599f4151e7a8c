namespace Vantrel.Server.Tests;

/// <summary>Tests clubs that move from one server to another.</summary>
public sealed class ClubImporterTests : IDisposable
{
    const string Email = "ann@example.org";

    readonly TestServer old = new();
    readonly Manager manager;
    readonly Club club;

    public ClubImporterTests()
    {
        old.Game.SignUp(GameClient.CreateClubData("Ann Lee", "Leeds Lions"));
        manager = old.World.Managers.Single(one => !one.IsComputer);
        club = old.World.Clubs[manager.ClubId];
    }

    public void Dispose() => old.Dispose();

    OfflineClubData Export()
    {
        old.World.Commit();
        return ClubExport.CreateForm(manager, old.World);
    }

    static RegistrationResponse Import(TestServer target, OfflineClubData exported) =>
        target.Game.Send(ApiHelper.RegisterPlayedClub(new() { DeviceId = "other" }, exported.EncodeToJson()));

    /// <summary>Moves a club to another server, where its manager is signed in.</summary>
    static (Manager Manager, Club Club) Move(OfflineClubData exported, TestServer target)
    {
        var response = Import(target, exported);
        target.Game.Token = response.AuthToken;
        var moved = target.World.Managers[response.CurrentUserData.UserId];
        return (moved, target.World.Clubs[moved.ClubId]);
    }

    static GameClient CreateOtherClient(TestServer server) => new() { ServerUrl = server.Game.ServerUrl };

    /// <summary>A number is added to the name, which can have at most 20 characters.</summary>
    [Theory]
    [InlineData("big_boss", "big_boss_2")]
    [InlineData("Abcdefghij Klmnopqrs", "Abcdefghij Klmnopq 2")]
    public void Manager_with_a_taken_name_gets_a_free_and_valid_one(string takenName, string freeName)
    {
        CreateOtherClient(old).SignUp(GameClient.CreateClubData(takenName, "York Rams", 2));

        Assert.Equal(freeName, old.World.Names.UniqueForManager(takenName));
        Assert.Equal("", NameRules.CheckManager(freeName));
    }

    /// <summary>Names are unique on each server.</summary>
    [Fact]
    public void Moved_manager_and_club_get_new_names_if_theirs_are_taken()
    {
        using var target = new TestServer();
        CreateOtherClient(target).SignUp(GameClient.CreateClubData("Ann Lee", "Leeds Lions"));

        var (movedManager, movedClub) = Move(Export(), target);

        Assert.Equal("Ann Lee 2", movedManager.Name);
        Assert.Equal("Leeds Lions 2", movedClub.Name);
        Assert.Contains(target.World.Notices.NoticesOf(movedManager), notice =>
            notice.Message.StartsWith("Your name, or your club's")
        );
    }

    [Fact]
    public void Moved_manager_is_online_at_once()
    {
        using var target = new TestServer();

        var (movedManager, _) = Move(Export(), target);

        Assert.True(movedManager.IsOnline(target.World.Clock.Unix));
    }

    [Fact]
    public void Moved_club_keeps_its_money_and_its_ground()
    {
        const int NewSeats = 300;
        using var target = new TestServer();
        int seatsBefore = club.Seats;
        old.World.Clubs.Edit(club);
        // the seats are still under construction
        old.World.Stadiums.AddSeats(club, NewSeats);
        club.StadiumName = "The Den";
        club.Money = 7_654_321;
        club.Rating = 905;

        var (_, movedClub) = Move(Export(), target);

        Assert.Equal(seatsBefore + NewSeats, movedClub.Seats);
        Assert.Equal("The Den", movedClub.StadiumName);
        Assert.Equal(7_654_321, movedClub.Money);
        Assert.Equal(905, movedClub.Rating);
        Assert.Equal(club.Logo, movedClub.Logo);
        Assert.True(target.World.Qualifiers.HasApplied(movedClub) || movedClub.LeagueId != 0);
    }

    /// <summary>Gives the manager something in every feature that stores data about managers.</summary>
    void MakeProgress()
    {
        old.World.Managers.Edit(manager);
        old.World.Shop.BuyForPracticeMoney(manager, PracticePackages.Glintcoins[^1].ProductId);
        old.World.Shop.BuyForPracticeMoney(manager, PracticePackages.Memberships[0].ProductId);
        old.World.PowerUps.Give(manager);
        old.World.DailyKits.Open(manager);
        old.World.Actions.Record(manager, Actions.FiveOverWin);
        old.World.Achievements.Swap(manager, 1, 7);
        manager.FiveOvers.Matches = 30;
        manager.FiveOvers.Wins = 21;
        manager.FiveOvers.Chases = 2;
        manager.FiveOvers.MoneyOfSeason = 20_000;
        manager.Steps.Paid = [.. Enumerable.Range(1, 14)];
        manager.News.Introduced = ["NEWBIE_AUCTION_PUSH"];
        manager.Tour.Stars = [3, 1];
        manager.Academy.FreeWeeks = 1;
        manager.Trade.HasBought = true;
        manager.Reputation = 612;
    }

    /// <summary>
    /// The manager's data as text, so that lists are compared too. What differs between the servers is left out.
    /// </summary>
    static string DescribeProgress(Manager manager)
    {
        var copy = Json.CreateFromJson<Manager>(manager.EncodeToJson());
        copy.Id = 0;
        copy.ClubId = 0;
        copy.Name = "";
        copy.JoinedAt = 0;
        copy.FoundersMark = "";
        copy.PasswordHash = "";
        copy.Sessions = [];
        copy.FiveOvers.PlayerIds = [];
        return copy.EncodeToJson();
    }

    [Fact]
    public void Moved_manager_keeps_all_progress()
    {
        using var target = new TestServer();
        MakeProgress();

        var (movedManager, _) = Move(Export(), target);

        Assert.Equal(DescribeProgress(manager), DescribeProgress(movedManager));
    }

    [Fact]
    public void Moved_manager_keeps_the_coach_cards()
    {
        const int CardLevel = 3;
        using var target = new TestServer();
        old.World.CoachCards.Draw(manager, CardLevel);

        var (movedManager, _) = Move(Export(), target);

        Assert.Equal(CardLevel, Assert.Single(target.World.CoachCards.CardsOf(movedManager)).Level);
    }

    [Fact]
    public void Moved_manager_can_log_in_with_the_old_password()
    {
        const string Password = "correct horse";
        using var target = new TestServer();
        old.World.Managers.Edit(manager).Email = Email;
        manager.PasswordHash = Passwords.Hash(Password);

        Move(Export(), target);

        target.Game.ExpectSuccess(ApiHelper.LogIn(new(), Email, Password));
    }

    [Fact]
    public void Moved_players_keep_their_skills_and_their_condition()
    {
        using var target = new TestServer();
        var player = old.World.Cricketers.Edit(old.World.Cricketers[club.PlayerIds[1]]);
        player.Fitness = 5432;
        player.Form = 5500;
        player.BattingSeam = 9123;

        var (_, movedClub) = Move(Export(), target);

        var squad = old.World.PlayersOf(club);
        var movedSquad = target.World.PlayersOf(movedClub);
        Assert.Equal(squad.ConvertAll(ValuesOf), movedSquad.ConvertAll(ValuesOf));

        static (string, int, int, int, int, int) ValuesOf(Cricketer player) =>
            (player.Name, player.ShirtNumber, player.BattingSeam, player.BowlingMain, player.Form, player.Fitness);
    }

    [Fact]
    public void Moved_players_keep_their_traits()
    {
        using var target = new TestServer();
        var player = old.World.Cricketers.Edit(old.World.Cricketers[club.PlayerIds[1]]);
        player.Traits = [new() { Type = "miser", Level = 2 }];

        var (_, movedClub) = Move(Export(), target);

        var movedTrait = Assert.Single(target.World.PlayersOf(movedClub)[1].Traits);
        Assert.Equal("miser", movedTrait.Type);
        Assert.Equal(2, movedTrait.Level);
    }

    static IEnumerable<string> GetNames(TestServer server, IEnumerable<int> players) =>
        players.Select(id => server.World.Cricketers[id].Name);

    /// <summary>Players get new IDs on the new server, so they are compared by their names.</summary>
    [Fact]
    public void Moved_players_keep_their_places_in_the_lineup()
    {
        using var target = new TestServer();
        var lineup = AutoLineup.Choose(old.World.SquadOf(club), new(), temper: 0);
        lineup.CaptainId = lineup.BattingPositions[0].PlayerId;
        old.World.Lineups.Save(club, 0, Lineups.Usual, lineup, lineup);

        var (_, movedClub) = Move(Export(), target);

        var movedLineup = target.World.Lineups.Find(movedClub, Lineups.Usual)!.First;
        Assert.Equal(GetNames(old, lineup.BattingOrder), GetNames(target, movedLineup.BattingOrder));
        Assert.Equal(GetNames(old, [lineup.CaptainId]), GetNames(target, [movedLineup.CaptainId]));
    }

    /// <summary>A manager chooses six players for matches of five overs.</summary>
    [Fact]
    public void Moved_manager_keeps_the_side_for_five_over_matches()
    {
        using var target = new TestServer();
        var lastSix = club.PlayerIds.AsEnumerable().Reverse().Take(FiveOverSides.Size);
        old.World.Managers.Edit(manager).FiveOvers.PlayerIds = [.. lastSix];

        var (movedManager, _) = Move(Export(), target);

        Assert.Equal(GetNames(old, manager.FiveOvers.PlayerIds), GetNames(target, movedManager.FiveOvers.PlayerIds));
    }

    /// <summary>
    /// If the response to an import is lost, the manager goes on playing on the old server, and repeats the request
    /// later.
    /// </summary>
    [Fact]
    public void Repeated_import_brings_the_changes_since_the_first_one()
    {
        using var target = new TestServer();
        Import(target, Export());
        var newPlayer = old.World.Squads.AddYouth(old.World.Clubs.Edit(club), stars: 4, days: 18 * Player.DaysAYear);
        old.World.Bank.Pay(club, -250_000, MoneyKind.Auction, newPlayer.Name);

        var (_, movedClub) = Move(Export(), target);

        Assert.Single(target.World.Managers, one => !one.IsComputer);
        Assert.Equal(club.Money, movedClub.Money);
        Assert.Contains(target.World.PlayersOf(movedClub), player => player.Name == newPlayer.Name);
    }

    /// <summary>The club of the first import has played on the new server without its manager.</summary>
    [Fact]
    public void Repeated_import_removes_what_the_first_one_has_earned()
    {
        using var target = new TestServer();
        var firstImport = Import(target, Export());
        var firstClub = target.World.Clubs[firstImport.CurrentUserData.TeamId];
        target.World.Bank.Pay(firstClub, 5000, MoneyKind.League, "Round 1");
        target.World.Commit();

        var (_, movedClub) = Move(Export(), target);

        Assert.Equal(club.Money, movedClub.Money);
        Assert.Empty(target.World.Bank.PaymentsOf(movedClub, PaymentCurrency.Money));
    }

    /// <summary>Exports the club, and sets all its values as high as a cheat could wish.</summary>
    OfflineClubData ForgeExport()
    {
        var exported = Export();
        var forged = Json.CreateFromJson<ClubExport>(exported.ExportedClubJson);
        ForgeManager(forged.Manager);
        ForgeClub(forged.Club);
        forged.Players.ForEach(ForgePlayer);
        // copies of one player would leave no room for the others
        forged.Players.InsertRange(0, Enumerable.Repeat(forged.Players[0], SquadSizes.MaxPlayers));
        exported.ExportedClubJson = forged.EncodeToJson();
        return exported;
    }

    static void ForgeManager(Manager manager)
    {
        manager.IsComputer = true;
        manager.Id = 1;
        manager.Reputation = int.MaxValue;
        manager.Glintcoins = int.MaxValue;
        manager.BoughtGlintcoins = int.MaxValue;
        manager.MemberUntil = long.MaxValue;
        manager.FiveOvers.Wins = int.MaxValue;
        manager.Logins.DaysInARow = 99;
        manager.Friends.Rewards = 99;
        manager.Email = Email;
        // checking a password against this hash would keep the server busy for minutes
        manager.PasswordHash = "2000000000.AA==.AA==";
        manager.News.Introduced = [new('x', 1_000_000)];
    }

    static void ForgeClub(Club club)
    {
        club.Money = long.MaxValue;
        club.Seats = int.MaxValue;
        club.PitchId = 77;
        club.Rating = int.MaxValue;
        club.LeagueId = 1;
        club.StadiumName = new('x', 999);
    }

    static void ForgePlayer(Cricketer player)
    {
        player.Name = "<b>x</b>";
        player.BattingSeam = int.MaxValue;
        player.BattingSpin = int.MaxValue;
        player.Form = int.MaxValue;
        player.BornAt = long.MinValue;
        player.Traits = [new() { Type = "god", Level = 9 }];
        // all players are studying, so nobody could play
        player.StudiedTrait = "dasher";
        player.StudiesUntil = long.MaxValue / 4;
    }

    /// <summary>Moves a manipulated club several times, which must bring no advantage.</summary>
    (Manager Manager, Club Club) MoveForgedClub(TestServer target)
    {
        var forged = ForgeExport();
        Import(target, forged);
        Import(target, forged);
        return Move(forged, target);
    }

    /// <summary>The club's data pass through the manager's game, where they could be changed.</summary>
    /// <param name="sells">Whether the new server sells Glintcoins for practice money, which costs nothing.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void Manipulated_values_of_a_moved_club_are_limited(bool sells)
    {
        const int MaxRating = 2400;
        using var target = new TestServer(sells: sells);

        var (movedManager, movedClub) = MoveForgedClub(target);

        // the manager has also joined a league on this server, which earns reputation
        Assert.Equal(ClubRules.MaxImportedReputation + ClubRules.JoinReputation, movedManager.Reputation);
        Assert.Equal("", movedManager.PasswordHash);
        Assert.Equal(MaxRating, movedClub.Rating);
        Assert.Equal("", movedClub.StadiumName);
    }

    /// <summary>
    /// Where Glintcoins are free, managers could have trained their players as much as they liked. On other servers,
    /// moved players can't be among the best.
    /// </summary>
    /// <param name="sells">Whether the new server sells Glintcoins for practice money, which costs nothing.</param>
    [Theory]
    [InlineData(true, SkillPoints.Max)]
    [InlineData(false, 8000)]
    public void Manipulated_players_of_a_moved_club_are_limited(bool sells, int maxSkill)
    {
        using var target = new TestServer(sells: sells);

        var (_, movedClub) = MoveForgedClub(target);

        Assert.Equal(club.PlayerIds.Count, movedClub.PlayerIds.Count);
        Assert.All(target.World.PlayersOf(movedClub), player =>
        {
            Assert.DoesNotContain('<', player.Name);
            Assert.Empty(player.Traits);
            Assert.InRange(player.BattingSeam, 0, maxSkill);
            int age = PlayerCards.AgeInDays(player, target.World.Now);
            Assert.InRange(age, 16 * Player.DaysAYear, 40 * Player.DaysAYear);
        });
    }

    /// <summary>
    /// Where Glintcoins are free, managers could have bought anything. On other servers, a moved club can only have
    /// what managers earn in their first days.
    /// </summary>
    [Fact]
    public void Possessions_of_a_moved_club_are_limited_if_nothing_is_free_on_the_new_server()
    {
        const int MaxMoney = 3_000_000;
        const int MaxSeats = 5000;
        const int MaxGlintcoins = 250;
        using var target = new TestServer(sells: false);

        var (movedManager, movedClub) = MoveForgedClub(target);

        Assert.Equal(MaxMoney, movedClub.Money);
        Assert.Equal(MaxSeats, movedClub.Seats);
        Assert.Equal(MaxGlintcoins, movedManager.Glintcoins);
        Assert.Equal(0, movedManager.MemberUntil);
    }

    /// <summary>The club's data pass through the manager's game, where they could be changed.</summary>
    /// <param name="sells">Whether the new server sells Glintcoins for practice money, which costs nothing.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Server_runs_without_errors_after_the_import_of_a_manipulated_club(bool sells)
    {
        using var target = new TestServer(sells: sells);
        var (movedManager, _) = Move(ForgeExport(), target);

        target.Advance(TimeSpan.FromHours(1));

        target.Game.ExpectSuccess(ApiHelper.RefreshDashboard());
        Assert.Empty(target.LogLines);
        Assert.InRange(movedManager.EncodeToJson().Length, 0, 100_000);
    }

    /// <summary>The forged balance is the largest that can be stored, which would leave no room for more.</summary>
    [Fact]
    public void Manager_with_a_manipulated_balance_can_still_earn_Glintcoins()
    {
        const int EarnedGlintcoins = 110;
        using var target = new TestServer();
        var (movedManager, _) = Move(ForgeExport(), target);
        int glintcoinsBefore = movedManager.Glintcoins;

        target.World.Bank.PayGlintcoins(movedManager, EarnedGlintcoins, "Earned");
        target.World.Commit();

        Assert.Equal((long)glintcoinsBefore + EarnedGlintcoins, movedManager.Glintcoins);
    }

    /// <summary>Moves the club to a server on which a new manager has just joined a league.</summary>
    /// <param name="skillFactor">How much better the players are than those of a new club.</param>
    (Club Moved, Club New) MoveNextToNewClub(TestServer target, int skillFactor)
    {
        foreach (var player in old.World.PlayersOf(club))
            old.World.Cricketers.Edit(player).ScaleSkills(skillFactor);
        var newcomer = CreateOtherClient(target);
        int newClubId = newcomer.SignUp().CurrentUserData.TeamId;
        newcomer.JoinLeague();
        target.Advance(TimeSpan.FromSeconds(5));

        var (_, movedClub) = Move(Export(), target);
        target.Advance(TimeSpan.FromMinutes(1));
        return (movedClub, target.World.Clubs[newClubId]);
    }

    /// <summary>New clubs should have a chance against the others in their league.</summary>
    [Theory, InlineData(1, true), InlineData(5, false)]
    public void Moved_club_plays_in_the_league_of_a_new_one_unless_it_is_much_stronger(
        int skillFactor,
        bool isInSameLeague
    )
    {
        using var target = new TestServer();

        var (movedClub, newClub) = MoveNextToNewClub(target, skillFactor);

        Assert.NotEqual(0, movedClub.LeagueId);
        Assert.NotEqual(0, newClub.LeagueId);
        Assert.Equal(isInSameLeague, movedClub.LeagueId == newClub.LeagueId);
    }

    /// <summary>
    /// A moved club starts in a low division, where it couldn't earn the salaries of good players. Its former sponsors
    /// pay the rest.
    /// </summary>
    /// <param name="skillFactor">How much better the players are than those of a new club.</param>
    [Theory]
    [InlineData(1, false)]
    [InlineData(5, true)]
    public void Moved_club_pays_no_higher_salaries_than_a_new_one(int skillFactor, bool hasExpensivePlayers)
    {
        using var target = new TestServer();
        var bank = target.World.Bank;
        var (movedClub, newClub) = MoveNextToNewClub(target, skillFactor);
        long usualSalaries = bank.SalariesOf(newClub);
        Assert.Equal(hasExpensivePlayers, bank.SalariesOf(movedClub) > usualSalaries);

        bank.PassWeek();
        target.World.Commit();

        var payments = bank.PaymentsOf(movedClub, PaymentCurrency.Money);
        var payday = Assert.Single(payments, payment => payment.Category == MoneyKind.Salaries);
        Assert.Equal(-usualSalaries, payday.Amount);
    }

    [Fact]
    public void Moved_club_pays_the_full_salary_of_a_player_who_joins_later()
    {
        using var target = new TestServer();
        var (movedClub, newClub) = MoveNextToNewClub(target, skillFactor: 5);
        long usualSalaries = target.World.Bank.SalariesOf(newClub);

        var newPlayer = target.World.Squads.AddYouth(
            target.World.Clubs.Edit(movedClub),
            stars: 20,
            days: 25 * Player.DaysAYear
        );
        target.World.Commit();

        Assert.Equal(usualSalaries + Ratings.Salary(newPlayer), target.World.Bank.SalariesPaidBy(movedClub));
    }
}
