using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>From the first start to the dashboard, and back into the club from another machine.</summary>
public sealed class AccountTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("account").FullName;
    readonly MemoryPreferences preferences = new();
    GameServer server;
    GameManager game = null!;
    Play play = null!;

    public AccountTests()
    {
        server = Serve();
        Start();
    }

    GameServer Serve(int port = 0)
    {
        var server = new GameServer(new() { Folder = folder, Port = port, Seed = 7 });
        server.Start();
        return server;
    }

    /// <summary>Another start of the game with what is on disk.</summary>
    void Start(MemoryPreferences? kept = null)
    {
        game = Games.New(server.Url, kept ?? preferences);
        play = new(game);
        play.Screen.Guarded(() => game.gotoSignupPage(game.user_offline_data == null ? Bundle.createFromOneBool("is_first_visit", true) : null));
        play.Wait(.5);
    }

    SignupView? Form => game.FindDeep<SignupView>(view => view.Shown);

    void Write(Look.Field field, string text)
    {
        play.Tap(field);
        play.Press(Key.A, command: true);
        if (text == "") play.Press(Key.Backspace);
        else play.Type(text);
    }

    void Found(string user_name, string team_name)
    {
        if (Form == null) play.Tap("Create team");
        play.Until(() => Form != null);
        Write(Form!.UserName, user_name);
        Write(Form.TeamName, team_name);
        play.Tap("Found the club");
    }

    void InClub(string team_name)
    {
        play.Until(() => game.current_user_data is { user_id: > 0 });
        Assert.Equal(team_name, game.current_user_data!.team_name);
        Assert.NotEqual("", preferences.getString("auth_token"));
        Assert.Null(new OffLineDataHelper(preferences, new Dice(1)).getUserOfflineData());
        Assert.NotNull(game.getCurrentPageLayoutController());
    }

    [Fact]
    public void A_new_manager_founds_his_club()
    {
        Found("Niamh Brennan", "Harbour Hawks");
        InClub("Harbour Hawks");
    }

    public void Dispose()
    {
        server.Stop();
        Directory.Delete(folder, recursive: true);
    }
}
