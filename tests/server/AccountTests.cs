/*
 * Tests how managers found a club, log in and change their details, through requests like those
 * the game sends. Each test starts its own Playground, signs up through a GameClient, and checks
 * the answers or looks straight into the server's World. A client keeps the token that identifies
 * its manager, so a test that needs a second manager or a second session creates another client on
 * the same server. The steps within a test build on each other, because refusals depend on what
 * was accepted before.
 */
namespace Vantrel.Server.Tests;

public class AccountTests
{
    [Fact]
    public void A_new_manager_has_a_club_in_a_league_at_once_and_keeps_it()
    {
        using var ground = new Playground();
        var game = ground.Game;
        var answer = game.SignUp();

        var manager = answer.current_user_data;
        Assert.Equal(("Ann Lee", "Leeds Lions", "logo_40"), (manager.user_name, manager.team_name, manager.club_logo_url));
        Assert.Equal((1, 10, 50, 500_000),
            (manager.manager_level, manager.reputation_points, manager.points_for_next_mrp_level, manager.current_balance));
        Assert.Contains(manager.sub_tutorial_type, new[] { 17, 18, 19, 21 });
        Assert.False(manager.has_new_design_match_page);

        var dashboard = game.Dashboard();
        var match = dashboard.currently_playing_match;
        Assert.Equal((15 * 60, "FUTURE"), (match.time_left, match.status));
        // The new club may be drawn as either side, so both are allowed.
        Assert.Contains(manager.team_id, new[] { match.home_team_id, match.away_team_id });
        Assert.Equal((7, answer.assigned_league_id), (dashboard.team.league!.division_id, dashboard.team.league.id));
        Assert.InRange(dashboard.league_rankings.user_league_rank, 1, 10);
        Assert.InRange(dashboard.team.networth, 5_000_000, 20_000_000);
        Assert.InRange(dashboard.batting_strength_percentage, 0.1, 1);
        Assert.Equal(["F5", "SET_LINE_UP", "SAVE_PROGRESS"], dashboard.dashboard_counters.Select(task => task.type));

        // The same client goes on after the restart without signing up again, so both the club and
        // the token it holds have to survive.
        ground.Stop();
        ground.Start();
        Assert.Equal("Leeds Lions", game.Dashboard().team.name);
        Assert.Equal("SUCCESS", game.Ask<LandingPageData>(ApiHelper.landingPageLoggedIn("")).status);
    }

    /// <summary>
    /// Founds one club from an exaggerated record and one from an unchanged record, then compares
    /// what the server made of them.
    /// </summary>
    [Fact]
    public void Nothing_that_the_game_reports_of_a_new_club_is_trusted()
    {
        using var ground = new Playground();
        var record = GameClient.Found("Ann Lee", "Leeds Lions");
        record.current_user_data.credits = record.current_user_data.manager_level = 1000;
        foreach (var player in record.players_list)
        {
            var skills = player.player_skills;
            skills.batting_seam = skills.batting_spin = skills.bowling_main = skills.fielding = player.experience = "Titan";
            (player.name, player.age, player.country_id) = ("<b>x</b>", 1, 99);
        }
        ground.Game.SignUp(record);
        // Both clubs have to be in the same world for their values to be comparable.
        var honest = new GameClient { Server = ground.Game.Server };
        honest.SignUp(GameClient.Found("Bob Ray", "York Rams", seed: 2));

        var (cheated, fair) = (ground.Game.Dashboard(), honest.Dashboard());
        // The squads differ, so the values only have to be within a factor of two: if the fair
        // club is worth 8,000,000, the other may be worth 4,000,000 to 16,000,000.
        Assert.InRange(cheated.team.networth, fair.team.networth / 2, fair.team.networth * 2);
        Assert.Equal(0, ground.Game.Ask(ApiHelper.skipLevelUpFeedback()).current_user_data.credits);
        Assert.All(ground.World.SquadOf(ground.World.Clubs[cheated.team.id]), player =>
        {
            Assert.DoesNotContain('<', player.name);
            // The bounds are 1190 and 2170, so the reported age of 1 would fail if the server kept
            // it.
            Assert.InRange(player.age, 17 * 70, 31 * 70);
            Assert.Equal("England", player.country);
        });
    }

    [Fact]
    public void Names_are_checked_and_computer_managers_give_way()
    {
        using var ground = new Playground();
        var (game, other) = (ground.Game, new GameClient { Server = ground.Game.Server });
        // Nobody has signed up yet, so this club belongs to a computer manager. Its name is read
        // now because the object is live and shows another name after the sign-up below.
        var computer = ground.World.Clubs.First();
        string taken = computer.Name;

        Assert.Equal("Please enter team name!", game.SignUp(GameClient.Found("Ann Lee", " ")).message);
        // The record breaks off in the middle of its JSON.
        Assert.Equal("Your club has not arrived whole. Please try again!",
            game.Ask(ApiHelper.initializeWithoutLeagueJoinUserAndMarkTutorialCompleted(), ("encrypted_user_offline_data", "{\"us")).message);

        // The refusals above haven't reserved anything: the same manager name is accepted now, and
        // the computer's club has to give up its name.
        Assert.Equal("SUCCESS", game.SignUp(GameClient.Found("Ann Lee", taken)).status);
        Assert.NotEqual(taken, computer.Name);
        // Names that differ only in case count as the same, and the message quotes the existing
        // spelling.
        Assert.StartsWith($"There is already a team called {taken}.",
            other.SignUp(GameClient.Found("Bob Ray", taken.ToUpperInvariant(), seed: 2)).message);
        Assert.StartsWith("There is already a manager called Ann Lee.", other.SignUp(GameClient.Found("ann lee", "York Rams", seed: 2)).message);
    }

    [Fact]
    public void A_founder_whose_answer_was_lost_comes_in_by_trying_again()
    {
        using var ground = new Playground();
        var game = ground.Game;
        var record = GameClient.Found("Ann Lee", "Leeds Lions");
        int first = game.SignUp(record).current_user_data.user_id;
        // Dropping the token puts the client where it would be if the first answer had never
        // arrived.
        game.Token = null;
        Assert.Equal(first, game.SignUp(record).current_user_data.user_id);

        // from here on he has proved that the token has arrived
        game.Dashboard();
        Assert.StartsWith("There is already a manager", game.SignUp(record).message);
    }

    [Fact]
    public void Managers_log_in_with_their_password_until_they_change_it()
    {
        using var ground = new Playground();
        var (game, other) = (ground.Game, new GameClient { Server = ground.Game.Server });
        game.SignUp();
        Assert.False(game.Ask<SettingsData>(ApiHelper.settingsPageData()).is_logout_allowed);
        Assert.StartsWith("Please enter your email", ChangePassword(game, "", "correct horse").message);
        Assert.Equal("Please enter a valid email address!", game.Set("User[email]", "ann").message);
        Assert.Equal("SUCCESS", game.Set("User[email]", "Ann@example.org").status);
        Assert.Equal("SUCCESS", ChangePassword(game, "", "correct horse").status);

        // the change has signed him out everywhere
        Assert.Equal("NOT_LOGGED_IN", game.Ask(ApiHelper.refreshDashboard()).status);
        // A wrong password, an unknown address and empty fields must all get this same text, so
        // that the answer doesn't reveal who has an account.
        string refused = LogIn(game, "ann@example.org", "wrong").message!;
        Assert.Equal("Wrong e-mail address or password!", refused);
        Assert.Equal(refused, LogIn(game, "nobody@example.org", "correct horse").message);
        Assert.Equal(refused, LogIn(game, "", "").message);

        // The address was saved with a capital letter, but logging in with a small one works. Each
        // login gets its own token, so the logout below ends only the other client's session.
        game.Token = LogIn(game, "ann@example.org", "correct horse").auth_token;
        other.Token = LogIn(other, "ann@example.org", "correct horse").auth_token;
        Assert.True(game.Ask<SettingsData>(ApiHelper.settingsPageData()).is_logout_allowed);
        Assert.Equal("SUCCESS", other.Ask(ApiHelper.logout()).status);
        Assert.Equal("NOT_LOGGED_IN", other.Ask(ApiHelper.refreshDashboard()).status);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.refreshDashboard()).status);
        Assert.Equal("The current password is wrong!", ChangePassword(game, "wrong", "another horse").message);
        // Single holds because only one person has signed up here. The stored manager must not
        // contain the password in readable form.
        Assert.DoesNotContain("correct horse", ground.World.Managers.Single(manager => !manager.IsComputer).encodeToJSON());
    }

    /// <summary>
    /// Only returns the answer. Callers who want to go on as this manager have to put its
    /// auth_token into the client.
    /// </summary>
    static LoginResponseData LogIn(GameClient game, string email, string password) =>
        game.Ask<LoginResponseData>(ApiHelper.loginUrl(), ("email", email), ("password", password));

    /// <summary>
    /// Sends the new password twice, as the form demands a repetition, so a mismatch can't be
    /// tested with this helper.
    /// </summary>
    static _ResponseDataModel ChangePassword(GameClient game, string old, string password) => game.Ask(ApiHelper.updatePassword(),
        ("User[old_password]", old), ("User[password]", password), ("User[password_repeat]", password));

    [Fact]
    public void Teams_change_their_region_once_and_their_name_in_the_break()
    {
        using var ground = new Playground();
        var game = ground.Game;
        game.SignUp();

        // A refused choice doesn't use up the only move, so the next request still succeeds.
        Assert.Equal("Please select your region!", game.Ask(ApiHelper.changeRegion(-1, "")).message);
        Assert.Equal("SUCCESS", game.Ask(ApiHelper.changeRegion(201, "Punjab")).status);
        Assert.Equal(("Pakistan", "Punjab"), (game.Dashboard().team.country_name, game.Dashboard().team.region_name));
        Assert.Equal("Your team can move only once.", game.Ask(ApiHelper.changeRegion(204, "Kent")).message);

        // A new club doesn't start in the season break, so its name is fixed for now, while the
        // manager's own name can be changed at once.
        Assert.Equal("Enabled only during season break!", game.Set("Team[name]", "York Rams").message);
        Assert.Equal("SUCCESS", game.Set("User[username]", "Ann Ray").status);
        Assert.Equal("You can change your name only once.", game.Set("User[username]", "Ann Lee").message);
        // The refused second change must have left the first one in place.
        Assert.Equal("Ann Ray", game.Dashboard().team.user.user_name);
    }
}
