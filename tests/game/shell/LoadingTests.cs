using Vantrel.Core;
using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests how pages load and refresh their contents, with a page that shows a squad and, in another tab, the rivals.
/// </summary>
public class LoadingTests
{
    const int CurrentSeason = 0;

    sealed class TwoTabs : PageView
    {
        public readonly Tabs Views = new(("Squad", Icon.AccountGroup), ("Rivals", Icon.Sword));
        public readonly Label Squad = new("", TextStyles.Name);
        public readonly Label Rivals = new("", TextStyles.Name);
        public readonly Rows<PressableArea> Players = new();
        public readonly ScrollView List = new() { Grow = 1 };

        protected override Node Build()
        {
            List.Add(Players);
            return Look.Page.Body(Views, Views.CreateContents(new Column { Children = [Squad, List] }, Rivals));
        }
    }

    sealed class Page : BaseController<TwoTabs, ToSearch>
    {
        public TwoTabs Contents => View;

        /// <summary>The message of the squad to which the pressed row belongs. Null if no row has been pressed.</summary>
        public string? SquadOfPressedRow { get; private set; }

        protected override void OnStart()
        {
            LoadSquad();
            Load<ApiResponse>(View.Views[1], new("rivals"), answer => View.Rivals.Text = answer.Message!);
        }

        /// <param name="completionSeconds">How many seconds the page takes to load the rest of its data after the
        /// response.</param>
        public void LoadSquad(int season = CurrentSeason, double completionSeconds = 0) =>
            Load<ApiResponse>(
                View.Views[0],
                new("squad", ("season", season)),
                answer =>
                {
                    View.Squad.Text = answer.Message!;
                    View.Players.Show(Enumerable.Range(0, 50), (row, _) =>
                    {
                        row.Height = 100;
                        row.Pressed = () => SquadOfPressedRow = answer.Message;
                    });
                },
                season == CurrentSeason ? CachedResponse<ApiResponse>.In(Game.Preferences, "squad") : null,
                complete: async _ => await Seconds(completionSeconds)
            );

        public Popup ShowPopup(string title) => Show(new GameNote(title));
    }

    sealed class GameNote(string title) : PopupView
    {
        protected override Node Build() => new Dialog(title, "");
    }

    readonly List<string> requestedPaths = [];
    readonly GameManager game;
    readonly Page page = new();
    readonly ScreenDriver driver;

    /// <summary>The server's response to all requests, whose message the page shows.</summary>
    ApiResponse response = CreateSuccess("Eleven players");

    public LoadingTests()
    {
        game = new(
            new Device
            {
                Preferences = new MemoryPreferences(),
                Identity = new()
                {
                    GameServer = "",
                    AnalyticsServer = "",
                    GeolocationService = "",
                    DeviceId = "",
                    DeviceType = "test",
                },
                Http = new(TimeSpan.FromSeconds(1)),
                FakeServer = request =>
                {
                    if (request.Host != ApiHost.Analytics)
                        requestedPaths.Add(request.Path);
                    return response;
                },
            }
        );
        driver = new(game);
    }

    static ApiResponse CreateSuccess(string message) => new() { Status = ResponseStatus.Success, Message = message };

    static ApiResponse CreateError(string message) => new() { Status = ResponseStatus.Error, Message = message };

    /// <param name="firstResponse">The server's response to the page's first request. Null for a squad of eleven.</param>
    void OpenPage(ApiResponse? firstResponse = null)
    {
        response = firstResponse ?? CreateSuccess("Eleven players");
        page.Initialize(game, new ToSearch());
        game.ParentPanel.Add(page.RootView);
        page.Start();
        driver.Settle();
    }

    [Fact]
    public void Tab_loads_its_content_only_when_it_is_opened()
    {
        OpenPage();
        driver.See("Eleven players");
        Assert.Equal(["squad"], requestedPaths);

        response = CreateSuccess("Millbrook Flames");
        driver.Tap("Rivals");
        driver.See("Millbrook Flames");
        Assert.Equal(["squad", "rivals"], requestedPaths);
    }

    [Fact]
    public void Content_that_could_not_be_loaded_can_be_requested_again()
    {
        OpenPage(CreateError("Nobody knows"));
        driver.See("Nobody knows");

        response = CreateSuccess("Eleven players");
        driver.Tap("Try again");

        driver.See("Eleven players");
        driver.DontSee("Nobody knows");
    }

    /// <summary>The game stores the last response, and shows it if the server refuses to answer.</summary>
    [Fact]
    public void Stored_squad_is_shown_until_a_newer_one_arrives()
    {
        StoreCurrentSquad("Ten players");
        OpenPage(CreateError("Closed"));
        Assert.True(driver.Shows("Ten players"));

        RequestSquad(CurrentSeason, CreateSuccess("Eleven players"));

        driver.See("Eleven players");
    }

    /// <summary>The game stores the squad of the current season, and shows it if the server refuses to answer.</summary>
    [Fact]
    public void Stored_squad_is_not_shown_in_place_of_another_seasons()
    {
        StoreCurrentSquad("Ten players");
        OpenPage(CreateError("Closed"));
        Assert.True(driver.Shows("Ten players"));

        RequestSquad(season: 2, CreateError("Closed"));

        driver.See("Closed");
        Assert.False(driver.Shows("Ten players"));
    }

    void StoreCurrentSquad(string message) =>
        game.Preferences.SetString("squad", CreateSuccess(message).EncodeToJson());

    [Fact]
    public void Updated_squad_keeps_its_scroll_position()
    {
        OpenPage();
        page.Contents.List.ScrollOffset = 1000;

        ShowSquad(CurrentSeason, CreateSuccess("Twelve players"));

        Assert.Equal(1000, page.Contents.List.ScrollOffset);
    }

    [Fact]
    public void Squad_of_another_season_is_shown_from_the_top()
    {
        OpenPage();
        page.Contents.List.ScrollOffset = 1000;

        ShowSquad(season: 2, CreateSuccess("Twelve players"));

        Assert.Equal(0, page.Contents.List.ScrollOffset);
    }

    /// <summary>Requests the squad of a season, and waits for the message of the server's response.</summary>
    void ShowSquad(int season, ApiResponse newResponse)
    {
        RequestSquad(season, newResponse);
        driver.See(newResponse.Message!);
    }

    void RequestSquad(int season, ApiResponse newResponse, double completionSeconds = 0)
    {
        response = newResponse;
        page.LoadSquad(season, completionSeconds);
    }

    /// <summary>A newer squad that arrives while the manager is holding a row down is shown afterwards.</summary>
    [Fact]
    public void Press_during_an_update_counts_for_the_row_that_was_pressed()
    {
        OpenPage(CreateSuccess("Eleven players"));
        var row = page.Contents.Players.Children[1].ScreenArea.Location;

        driver.Screen.Pointer.Down(row);
        RequestSquad(CurrentSeason, CreateSuccess("Twelve players"));
        driver.Settle();
        driver.Screen.Pointer.Up(row);

        Assert.Equal("Eleven players", page.SquadOfPressedRow);
        driver.See("Twelve players");
    }

    /// <summary>The manager looks at season 1, then at season 2, and then at season 1 again.</summary>
    [Fact]
    public void Error_of_one_season_is_not_shown_for_another()
    {
        OpenPage();
        ShowSquad(season: 1, CreateSuccess("Eleven players"));
        ShowSquad(season: 2, CreateError("Closed"));

        ShowSquad(season: 1, CreateError("Still on the way"));

        driver.DontSee("Closed");
    }

    /// <summary>Some responses are shown only after further data have been loaded, here for three seconds.</summary>
    [Fact]
    public void Response_that_takes_longer_does_not_replace_the_one_to_a_later_request()
    {
        const int SecondsForFurtherData = 3;
        OpenPage();
        RequestSquad(season: 1, CreateSuccess("Squad of season 1"), SecondsForFurtherData);
        driver.Settle();

        RequestSquad(season: 2, CreateSuccess("Squad of season 2"));
        driver.Wait(SecondsForFurtherData);

        Assert.True(driver.Shows("Squad of season 2"));
        Assert.False(driver.Shows("Squad of season 1"));
    }

    [Fact]
    public void Popup_closes_when_its_page_is_destroyed()
    {
        OpenPage();
        page.ShowPopup("Are you sure?");
        driver.See("Are you sure?");

        page.RootView.Destroy();

        driver.DontSee("Are you sure?");
    }
}
