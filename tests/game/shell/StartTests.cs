using Vantrel.Desktop;

namespace Vantrel.Game.Tests;

/// <summary>The whole program without its window: what is stored, the server inside it, and the game.</summary>
public sealed class StartTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("start").FullName;
    StoredPreferences preferences = null!;
    Machine machine = null!;
    Play play = null!;

    public StartTests() => Start();

    GameManager Game => machine.Game;

    void Start()
    {
        preferences = new(folder, _ => { });
        machine = new(folder, preferences, null, () => { }, audible: false);
        play = new(Game);
        play.Screen.Guarded(() => Game.gotoLandingPage());
    }

    void Close()
    {
        machine.Dispose();
        preferences.Dispose();
    }

    void AtHome() => play.Until(() => Game.getCurrentPageLayoutController()?.active_content_panel_instance?.Template == "NewDashboardPage", 20);

    [Fact]
    public void Whoever_has_a_club_is_in_it_at_the_next_start()
    {
        play.Tap("Create team");
        play.Tap("Found the club");
        AtHome();
        var founded = Game.current_user_data!;
        Close();

        Start();
        AtHome();
        Assert.Equal((founded.user_id, founded.team_name), (Game.current_user_data!.user_id, Game.current_user_data.team_name));
    }

    public void Dispose()
    {
        Close();
        Directory.Delete(folder, recursive: true);
    }
}
