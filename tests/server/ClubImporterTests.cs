namespace Vantrel.Server.Tests;

/// <summary>Tests clubs that move from one server to another.</summary>
public sealed class ClubImporterTests : IDisposable
{
    const string Email = "ann@example.org";

    readonly TestServer oldServer = new();
    readonly Manager oldManager;
    readonly Club oldClub;

    public ClubImporterTests()
    {
        oldServer.Game.SignUp(GameClient.CreateClubData("Ann Lee", "Leeds Lions"));
        oldManager = oldServer.World.Managers.Single(one => !one.IsComputer);
        oldClub = oldServer.World.Clubs[oldManager.ClubId];
    }

    public void Dispose() => oldServer.Dispose();

    OfflineClubData Export()
    {
        oldServer.World.Commit();
        return ClubExport.CreateForm(oldManager, oldServer.World);
    }

    /// <param name="hasFreeGlintcoins">Whether the server sells Glintcoins for practice money, which costs nothing.</param>
    static TestServer StartServer(bool hasFreeGlintcoins) => new(sells: hasFreeGlintcoins);

    /// <summary>Sends a club to another server, whose response may get lost.</summary>
    static RegistrationResponse Import(TestServer newServer, OfflineClubData exported) =>
        newServer.Game.Send(ApiHelper.RegisterPlayedClub(new() { DeviceId = "other" }, exported.EncodeToJson()));

    /// <summary>Moves a club to another server, where its manager is signed in.</summary>
    static (Manager Manager, Club Club) Move(OfflineClubData exported, TestServer newServer)
    {
        var response = Import(newServer, exported);
        newServer.Game.Token = response.AuthToken;
        var moved = newServer.World.Managers[response.CurrentUserData.UserId];
        return (moved, newServer.World.Clubs[moved.ClubId]);
    }

    static GameClient CreateOtherClient(TestServer server) => new() { ServerUrl = server.Game.ServerUrl };

    /// <summary>Signs up another person, whose club has different players.</summary>
    static void SignUpOther(TestServer server, string manager, string team) =>
        CreateOtherClient(server).SignUp(GameClient.CreateClubData(manager, team, seed: 2));

    /// <summary>
    /// A number is added to the name, which can have at most 20 characters. The number follows an underscore if the name
    /// has one, and otherwise a space.
    /// </summary>
    [Theory]
    [InlineData("big_boss", "big_boss_2")]
    [InlineData("Abcdefghij Klmnopqrs", "Abcdefghij Klmnopq 2")]
    public void Manager_with_a_taken_name_gets_a_free_and_valid_one(string takenName, string freeName)
    {
        SignUpOther(oldServer, takenName, "York Rams");

        string newName = oldServer.World.Names.UniqueForManager(takenName);

        Assert.Equal(freeName, newName);
        Assert.Equal("", NameRules.CheckManager(newName));
    }

    /// <summary>Names are unique on each server.</summary>
    [Fact]
    public void Moved_manager_and_club_get_new_names_if_theirs_are_taken()
    {
        using var newServer = new TestServer();
        SignUpOther(newServer, "Ann Lee", "Leeds Lions");

        var (movedManager, movedClub) = Move(Export(), newServer);

        Assert.Equal("Ann Lee 2", movedManager.Name);
        Assert.Equal("Leeds Lions 2", movedClub.Name);
        Assert.Contains(newServer.World.Notices.NoticesOf(movedManager), notice =>
            notice.Message.StartsWith("Your name, or your club's")
        );
    }

    [Fact]
    public void Moved_manager_is_online_at_once()
    {
        using var newServer = new TestServer();

        var (movedManager, _) = Move(Export(), newServer);

        Assert.True(movedManager.IsOnline(newServer.World.Clock.Unix));
    }

    [Fact]
    public void Moved_club_keeps_its_money_ground_rating_and_logo()
    {
        const int NewSeats = 300;
        using var newServer = new TestServer();
        int seatsBefore = oldClub.Seats;
        oldServer.World.Stadiums.AddSeats(oldClub, NewSeats); // which are still under construction
        var edited = oldServer.World.Clubs.Edit(oldClub);
        edited.StadiumName = "The Den";
        edited.Money = 7_654_321;
        edited.Rating = 905;

        var (_, movedClub) = Move(Export(), newServer);

        Assert.Equal(seatsBefore + NewSeats, movedClub.Seats);
        Assert.Equal("The Den", movedClub.StadiumName);
        Assert.Equal(7_654_321, movedClub.Money);
        Assert.Equal(905, movedClub.Rating);
        Assert.Equal(oldClub.Logo, movedClub.Logo);
    }

    [Fact]
    public void Moved_club_joins_a_league_or_applies_for_a_place()
    {
        using var newServer = new TestServer();

        var (_, movedClub) = Move(Export(), newServer);

        Assert.True(newServer.World.Qualifiers.HasApplied(movedClub) || movedClub.LeagueId != 0);
    }

    /// <summary>Gives the manager something in every feature that stores data about managers.</summary>
    void MakeProgress()
    {
        oldServer.World.Managers.Edit(oldManager);
        oldServer.World.Shop.BuyForPracticeMoney(oldManager, PracticePackages.Glintcoins[^1].ProductId);
        oldServer.World.Shop.BuyForPracticeMoney(oldManager, PracticePackages.Memberships[0].ProductId);
        oldServer.World.PowerUps.Give(oldManager);
        oldServer.World.DailyKits.Open(oldManager);
        oldServer.World.Actions.Record(oldManager, Actions.FiveOverWin);
        oldServer.World.Achievements.Swap(oldManager, 1, 7);
        oldManager.FiveOvers.Matches = 30;
        oldManager.FiveOvers.Wins = 21;
        oldManager.FiveOvers.Chases = 2;
        oldManager.FiveOvers.MoneyOfSeason = 20_000;
        oldManager.Steps.Paid = [.. Enumerable.Range(1, 14)];
        oldManager.News.Introduced = ["NEWBIE_AUCTION_PUSH"];
        oldManager.Tour.Stars = [3, 1];
        oldManager.Academy.FreeWeeks = 1;
        oldManager.Trade.HasBought = true;
        oldManager.Reputation = 612;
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
        using var newServer = new TestServer();
        MakeProgress();

        var (movedManager, _) = Move(Export(), newServer);

        Assert.Equal(DescribeProgress(oldManager), DescribeProgress(movedManager));
    }

    [Fact]
    public void Moved_manager_keeps_the_coach_cards()
    {
        const int CardLevel = 3;
        using var newServer = new TestServer();
        oldServer.World.CoachCards.Draw(oldManager, CardLevel);

        var (movedManager, _) = Move(Export(), newServer);

        Assert.Equal(CardLevel, Assert.Single(newServer.World.CoachCards.CardsOf(movedManager)).Level);
    }

    [Fact]
    public void Moved_manager_can_log_in_with_the_old_password()
    {
        const string Password = "correct horse";
        using var newServer = new TestServer();
        var edited = oldServer.World.Managers.Edit(oldManager);
        edited.Email = Email;
        edited.PasswordHash = Passwords.Hash(Password);

        Move(Export(), newServer);

        newServer.Game.ExpectSuccess(ApiHelper.LogIn(new(), Email, Password));
    }

    [Fact]
    public void Other_servers_do_not_learn_the_managers_surname()
    {
        const string Surname = "Featherstone";
        oldServer.Game.SetProfileField(ProfileField.LastName, Surname);
        Assert.Equal(Surname, oldManager.Profile.LastName);

        Assert.DoesNotContain(Surname, Export().EncodeToJson());
    }

    [Fact]
    public void Moved_players_keep_their_skills_and_their_condition()
    {
        using var newServer = new TestServer();
        var player = EditAnyPlayer();
        player.BattingSeam = 9123;
        player.Form = 5500;
        player.Fitness = 5432;

        var (_, movedClub) = Move(Export(), newServer);

        Assert.Equal(DescribePlayers(oldServer, oldClub), DescribePlayers(newServer, movedClub));
    }

    Cricketer EditAnyPlayer() => oldServer.World.Cricketers.Edit(oldServer.World.PlayersOf(oldClub)[1]);

    /// <summary>The name, skills and condition of each player as text.</summary>
    static List<string> DescribePlayers(TestServer server, Club club) =>
        server
            .World.PlayersOf(club)
            .ConvertAll(player =>
                $"{player.Name}, shirt {player.ShirtNumber}, batting {player.BattingSeam}, bowling {player.BowlingMain}, "
                + $"form {player.Form}, fitness {player.Fitness}"
            );

    /// <summary>Glintcoins buy higher levels, which are only accepted where Glintcoins are free.</summary>
    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 1)]
    public void Moved_players_keep_their_traits(bool hasFreeGlintcoins, int level)
    {
        using var newServer = StartServer(hasFreeGlintcoins);
        EditAnyPlayer().Traits = [new() { Type = "miser", Level = 2 }];

        var (_, movedClub) = Move(Export(), newServer);

        var movedTrait = Assert.Single(newServer.World.PlayersOf(movedClub).SelectMany(player => player.Traits));
        Assert.Equal("miser", movedTrait.Type);
        Assert.Equal(level, movedTrait.Level);
    }

    static IEnumerable<string> GetNames(TestServer server, IEnumerable<int> players) =>
        players.Select(id => server.World.Cricketers[id].Name);

    /// <summary>Saves a line-up for all matches, whether the club bats first or second.</summary>
    void SaveUsualLineup(MatchOrder lineup) =>
        oldServer.World.Lineups.Save(oldClub, matchId: 0, Lineups.Usual, first: lineup, second: lineup);

    /// <summary>Players get new IDs on the new server, so they are compared by their names.</summary>
    [Fact]
    public void Moved_players_keep_their_places_in_the_lineup()
    {
        using var newServer = new TestServer();
        var lineup = AutoLineup.Choose(oldServer.World.SquadOf(oldClub), new());
        lineup.CaptainId = lineup.BattingPositions[0].PlayerId;
        SaveUsualLineup(lineup);

        var (_, movedClub) = Move(Export(), newServer);

        var movedLineup = newServer.World.Lineups.Find(movedClub, Lineups.Usual)!.First;
        Assert.Equal(GetNames(oldServer, lineup.BattingOrder), GetNames(newServer, movedLineup.BattingOrder));
        Assert.Equal(GetNames(oldServer, [lineup.CaptainId]), GetNames(newServer, [movedLineup.CaptainId]));
    }

    /// <summary>Earlier versions could save a line-up in which others play if the club bowls first.</summary>
    [Fact]
    public void Club_with_two_elevens_in_its_lineup_can_move()
    {
        using var newServer = new TestServer();
        var lineup = AutoLineup.Choose(oldServer.World.SquadOf(oldClub), new());
        SaveUsualLineup(lineup);
        var second = lineup.Copy();
        second.BattingPositions[^1].PlayerId = oldClub.PlayerIds.Except(lineup.BattingOrder).First();
        var savedLineup = oldServer.World.Lineups.Find(oldClub, Lineups.Usual)!;
        oldServer.World.SavedLineups.Edit(savedLineup).Second = second;

        var (_, movedClub) = Move(Export(), newServer);

        var movedLineup = newServer.World.Lineups.Find(movedClub, Lineups.Usual)!.Second;
        Assert.Equal(GetNames(oldServer, lineup.BattingOrder), GetNames(newServer, movedLineup.BattingOrder));
    }

    /// <summary>A manager chooses six players for matches of five overs.</summary>
    [Fact]
    public void Moved_manager_keeps_the_side_for_five_over_matches()
    {
        using var newServer = new TestServer();
        var lastSix = oldClub.PlayerIds.AsEnumerable().Reverse().Take(FiveOverSides.Size);
        oldServer.World.Managers.Edit(oldManager).FiveOvers.PlayerIds = [.. lastSix];

        var (movedManager, _) = Move(Export(), newServer);

        Assert.Equal(
            GetNames(oldServer, oldManager.FiveOvers.PlayerIds),
            GetNames(newServer, movedManager.FiveOvers.PlayerIds)
        );
    }

    /// <summary>The manager spends money on a player.</summary>
    Cricketer BuyPlayerOnOldServer()
    {
        var world = oldServer.World;
        var player = world.Squads.AddYouth(world.Clubs.Edit(oldClub), stars: 4, days: 18 * Player.DaysAYear);
        world.Bank.Pay(oldClub, -250_000, MoneyKind.Auction, player.Name);
        return player;
    }

    /// <summary>
    /// Moves the club, but loses the new server's response. So the manager goes on playing on the old server, and tries
    /// again later.
    /// </summary>
    /// <returns>The copy of the club on the new server.</returns>
    Club MoveButLoseResponse(TestServer newServer)
    {
        int club = Import(newServer, Export()).CurrentUserData.TeamId;
        return newServer.World.Clubs[club];
    }

    /// <summary>If the new server's response gets lost, the manager goes on playing, and moves the club again later.</summary>
    [Fact]
    public void Club_that_moves_again_brings_the_changes_since_the_first_time()
    {
        using var newServer = new TestServer();
        MoveButLoseResponse(newServer);
        var newPlayer = BuyPlayerOnOldServer();

        var (_, movedClub) = Move(Export(), newServer);

        Assert.Single(newServer.World.Managers, one => !one.IsComputer);
        Assert.Equal(oldClub.Money, movedClub.Money);
        Assert.Contains(newServer.World.PlayersOf(movedClub), player => player.Name == newPlayer.Name);
    }

    /// <summary>The manager has only played on the old server, so the club is moved as it is there.</summary>
    [Fact]
    public void Club_that_moves_again_does_not_keep_what_it_has_earned_on_the_new_server()
    {
        using var newServer = new TestServer();
        var clubOnNewServer = MoveButLoseResponse(newServer);
        newServer.World.Bank.Pay(clubOnNewServer, 5000, MoneyKind.League, "Round 1");
        newServer.World.Commit();

        var (_, movedClub) = Move(Export(), newServer);

        Assert.Equal(oldClub.Money, movedClub.Money);
        Assert.Empty(newServer.World.Bank.PaymentsOf(movedClub, PaymentCurrency.Money));
    }

    /// <summary>Exports the club, and changes its data as a cheating manager could.</summary>
    OfflineClubData ForgeExport(Action<ClubExport> forge)
    {
        var exported = Export();
        var forged = Json.CreateFromJson<ClubExport>(exported.ExportedClubJson);
        forge(forged);
        exported.ExportedClubJson = forged.EncodeToJson();
        return exported;
    }

    OfflineClubData ForgePlayers(Action<Cricketer> forge) => ForgeExport(exported => exported.Players.ForEach(forge));

    /// <summary>Exports the club, and sets all its values as high as a cheat could wish.</summary>
    OfflineClubData ForgeEverything() =>
        ForgeExport(exported =>
        {
            ForgeManager(exported.Manager);
            ForgeClub(exported.Club);
            exported.Players.ForEach(ForgePlayer);
            AddCopiesOfFirstPlayer(exported);
        });

    /// <summary>Adds so many copies of a player that they would leave no room for the others.</summary>
    static void AddCopiesOfFirstPlayer(ClubExport exported) =>
        exported.Players.InsertRange(0, Enumerable.Repeat(exported.Players[0], SquadSizes.MaxPlayers));

    /// <summary>Checking a password against this hash would keep the server busy for minutes.</summary>
    const string SlowPasswordHash = "2000000000.AA==.AA==";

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
        manager.PasswordHash = SlowPasswordHash;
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
    (Manager Manager, Club Club) MoveForgedClub(TestServer newServer)
    {
        var forged = ForgeEverything();
        Import(newServer, forged);
        Import(newServer, forged);
        return Move(forged, newServer);
    }

    /// <summary>A server with free Glintcoins accepts richer clubs than others, but has these limits too.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Manipulated_reputation_and_rating_are_limited(bool hasFreeGlintcoins)
    {
        const int MaxRating = 2400;
        using var newServer = StartServer(hasFreeGlintcoins);
        var forged = ForgeExport(exported =>
        {
            exported.Manager.Reputation = int.MaxValue;
            exported.Club.Rating = int.MaxValue;
        });

        var (movedManager, movedClub) = Move(forged, newServer);

        Assert.Equal(ClubRules.MaxImportedReputation, movedManager.Reputation);
        Assert.Equal(MaxRating, movedClub.Rating);
    }

    /// <summary>Managers could manipulate the data of their club before it moves.</summary>
    [Fact]
    public void Password_that_would_take_minutes_to_check_is_not_moved()
    {
        using var newServer = new TestServer();
        var manipulated = ForgeExport(exported =>
        {
            exported.Manager.Email = Email;
            exported.Manager.PasswordHash = SlowPasswordHash;
        });

        var (movedManager, _) = Move(manipulated, newServer);

        Assert.Equal("", movedManager.PasswordHash);
    }

    static int GetBestBatting(TestServer server, Club club) =>
        server.World.PlayersOf(club).Max(player => player.BattingSeam);

    [Fact]
    public void Skills_of_moved_players_cannot_exceed_the_maximum()
    {
        using var newServer = new TestServer();
        var forged = ForgePlayers(player => player.BattingSeam = int.MaxValue);

        var (_, movedClub) = Move(forged, newServer);

        Assert.Equal(SkillPoints.Max, GetBestBatting(newServer, movedClub));
    }

    /// <summary>Managers can only buy such good players where Glintcoins are free.</summary>
    [Fact]
    public void Perfect_players_get_worse_when_they_move_to_a_server_without_free_Glintcoins()
    {
        const int MoreThanNewPlayersHave = 8 * SkillPoints.PerLevel;
        using var newServer = StartServer(hasFreeGlintcoins: false);
        var forged = ForgePlayers(player => player.BattingSeam = player.BattingSpin = SkillPoints.Max);

        var (_, movedClub) = Move(forged, newServer);

        Assert.InRange(GetBestBatting(newServer, movedClub), 1, MoreThanNewPlayersHave);
    }

    /// <summary>A manager could manipulate a club before it moves, so that its squad consists of the best player only.</summary>
    [Fact]
    public void Player_who_is_copied_many_times_before_the_move_arrives_only_once()
    {
        using var newServer = new TestServer();
        var manipulated = ForgeExport(AddCopiesOfFirstPlayer);

        var (_, movedClub) = Move(manipulated, newServer);

        Assert.Equal(GetNames(oldServer, oldClub.PlayerIds), GetNames(newServer, movedClub.PlayerIds));
    }

    /// <summary>A server with free Glintcoins accepts better players than others, but no impossible ones.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Impossible_names_traits_and_ages_of_moved_players_are_corrected(bool hasFreeGlintcoins)
    {
        using var newServer = StartServer(hasFreeGlintcoins);
        var forged = ForgePlayers(player =>
        {
            player.Name = "<b>x</b>";
            player.Traits = [new() { Type = "god", Level = 9 }];
            player.BornAt = long.MinValue;
        });

        var (_, movedClub) = Move(forged, newServer);

        Assert.Equal(oldClub.PlayerIds.Count, movedClub.PlayerIds.Count);
        Assert.All(newServer.World.PlayersOf(movedClub), player =>
        {
            Assert.DoesNotContain('<', player.Name);
            Assert.Empty(player.Traits);
            Assert.InRange(PlayerCards.AgeInYears(player, newServer.World.Now), 16, 40);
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
        using var newServer = StartServer(hasFreeGlintcoins: false);

        var (movedManager, movedClub) = MoveForgedClub(newServer);

        Assert.Equal(MaxMoney, movedClub.Money);
        Assert.Equal(MaxSeats, movedClub.Seats);
        Assert.Equal(MaxGlintcoins, movedManager.Glintcoins);
        Assert.Equal(0, movedManager.MemberUntil);
    }

    /// <summary>A server with free Glintcoins accepts richer clubs than others.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Server_runs_without_errors_after_the_import_of_a_manipulated_club(bool hasFreeGlintcoins)
    {
        using var newServer = StartServer(hasFreeGlintcoins);
        MoveForgedClub(newServer);

        newServer.Advance(TimeSpan.FromHours(1));

        newServer.Game.ExpectSuccess(ApiHelper.RefreshDashboard());
        Assert.Empty(newServer.LogLines);
    }

    /// <summary>Managers could manipulate the data of their club before it moves.</summary>
    [Fact]
    public void Huge_texts_of_a_manipulated_club_are_not_stored()
    {
        using var newServer = new TestServer();
        string hugeText = new('x', 1_000_000);
        var manipulated = ForgeExport(exported =>
        {
            exported.Club.StadiumName = hugeText;
            exported.Manager.News.Introduced = [hugeText];
        });

        var (movedManager, movedClub) = Move(manipulated, newServer);

        Assert.Equal("", movedClub.StadiumName);
        Assert.InRange(movedManager.EncodeToJson().Length, 0, 100_000);
    }

    /// <summary>The manipulated balance is the largest that can be stored, so adding to it would fail.</summary>
    [Fact]
    public void Manager_with_a_manipulated_balance_can_still_earn_Glintcoins()
    {
        using var newServer = new TestServer();
        var manipulated = ForgeExport(exported => exported.Manager.Glintcoins = int.MaxValue);
        var (movedManager, _) = Move(manipulated, newServer);
        long balanceBefore = movedManager.Glintcoins;

        newServer.World.Bank.PayGlintcoins(movedManager, 110, "Earned");
        newServer.World.Commit();

        Assert.Equal(balanceBefore + 110, movedManager.Glintcoins);
    }

    /// <summary>Makes the players better than those of a new club.</summary>
    void ImprovePlayers(int times) =>
        oldServer
            .World.PlayersOf(oldClub)
            .ForEach(player => oldServer.World.Cricketers.Edit(player).ScaleSkills(times));

    /// <summary>Signs up another manager, whose new club joins a league.</summary>
    static Club AddNewClub(TestServer server)
    {
        var newcomer = CreateOtherClient(server);
        int club = newcomer.SignUp().CurrentUserData.TeamId;
        newcomer.JoinLeague();
        server.Advance(TimeSpan.FromSeconds(5));
        return server.World.Clubs[club];
    }

    /// <summary>Moves the club to another server, where it gets a place in a league.</summary>
    Club MoveToLeague(TestServer newServer)
    {
        var (_, movedClub) = Move(Export(), newServer);
        newServer.Advance(TimeSpan.FromMinutes(1));
        return movedClub;
    }

    /// <summary>New clubs should have a chance against the others in their league.</summary>
    [Theory, InlineData(1, true), InlineData(5, false)]
    public void Moved_club_plays_in_the_league_of_a_new_one_unless_it_is_much_stronger(
        int timesBetter,
        bool isInSameLeague
    )
    {
        using var newServer = new TestServer();
        var newClub = AddNewClub(newServer);

        ImprovePlayers(timesBetter);
        var movedClub = MoveToLeague(newServer);

        Assert.NotEqual(0, movedClub.LeagueId);
        Assert.NotEqual(0, newClub.LeagueId);
        Assert.Equal(isInSameLeague, movedClub.LeagueId == newClub.LeagueId);
    }

    /// <summary>Returns what a club pays for salaries on its next payday.</summary>
    static long PaySalaries(TestServer server, Club club)
    {
        server.World.Bank.PassWeek();
        server.World.Commit();
        var payments = server.World.Bank.PaymentsOf(club, PaymentCurrency.Money);
        return -Assert.Single(payments, payment => payment.Category == MoneyKind.Salaries).Amount;
    }

    /// <summary>
    /// A club that moves to another server starts in a low division, where it couldn't earn the salaries of good players.
    /// The former sponsors pay the rest.
    /// </summary>
    [Fact]
    public void Moved_club_with_good_players_pays_no_higher_salaries_than_a_new_one()
    {
        using var newServer = new TestServer();
        var newClub = AddNewClub(newServer);
        ImprovePlayers(times: 5);

        var movedClub = MoveToLeague(newServer);

        long usualSalaries = newServer.World.Bank.SalariesOf(newClub);
        Assert.True(newServer.World.Bank.SalariesOf(movedClub) > usualSalaries);
        Assert.Equal(usualSalaries, PaySalaries(newServer, movedClub));
    }

    /// <summary>Former sponsors help only if a club moves with players who cost more than those of a new one.</summary>
    [Fact]
    public void Club_that_moves_with_its_first_players_pays_their_full_salaries()
    {
        using var newServer = new TestServer();

        var movedClub = MoveToLeague(newServer);

        long fullSalaries = newServer.World.Bank.SalariesOf(movedClub);
        Assert.Equal(fullSalaries, PaySalaries(newServer, movedClub));
        Assert.Equal(fullSalaries, oldServer.World.Bank.SalariesOf(oldClub));
    }

    /// <summary>
    /// Former sponsors help a club that has moved to another server, but only with the salaries of players whom it has
    /// brought along.
    /// </summary>
    [Fact]
    public void Moved_club_pays_the_full_salary_of_a_player_who_joins_later()
    {
        using var newServer = new TestServer();
        var world = newServer.World;
        ImprovePlayers(times: 5);
        var movedClub = MoveToLeague(newServer);
        long salariesBefore = world.Bank.SalariesPaidBy(movedClub);

        var newPlayer = world.Squads.AddYouth(world.Clubs.Edit(movedClub), stars: 20, days: 25 * Player.DaysAYear);
        world.Commit();

        Assert.Equal(salariesBefore + Ratings.Salary(newPlayer), world.Bank.SalariesPaidBy(movedClub));
    }
}
