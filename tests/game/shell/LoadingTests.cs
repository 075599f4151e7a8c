using Vantrel.Core;
using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests how pages load and refresh their contents, with a page that shows a squad and, in another tab, the rivals.
/// </summary>
public class LoadingTests
{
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

        /// <summary>The message of the response that filled the pressed row. Null if no row has been pressed.</summary>
        public string? MessageOfPressedRow { get; private set; }

        protected override void OnStart()
        {
            LoadSquad();
            Load<ApiResponse>(View.Views[1], new("rivals"), answer => View.Rivals.Text = answer.Message!);
        }

        /// <param name="completionSeconds">How many seconds the page takes to load the rest of its data after the
        /// response.</param>
        public void LoadSquad(int variant = 0, double completionSeconds = 0) =>
            Load<ApiResponse>(
                View.Views[0],
                new("squad", ("of", variant)),
                answer =>
                {
                    View.Squad.Text = answer.Message!;
                    View.Players.Show(Enumerable.Range(0, 50), (row, _) =>
                    {
                        row.Height = 100;
                        row.Pressed = () => MessageOfPressedRow = answer.Message;
                    });
                },
                variant == 0 ? CachedResponse<ApiResponse>.In(Game.Preferences, "squad") : null,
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

    void OpenPage()
    {
        page.Initialize(game, new ToSearch());
        game.ParentPanel.Add(page.RootView);
        page.Start();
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
        response = CreateError("Nobody knows");
        OpenPage();
        driver.See("Nobody knows");

        response = CreateSuccess("Eleven players");
        driver.Tap("Try again");

        driver.See("Eleven players");
        driver.DontSee("Nobody knows");
    }

    /// <summary>The game stores the last response, and shows it while the page is loading.</summary>
    [Fact]
    public void Cached_content_stays_until_a_newer_response_arrives()
    {
        game.Preferences.SetString("squad", CreateSuccess("Ten players").EncodeToJson());
        response = CreateError("Closed");
        OpenPage();
        driver.See("Ten players");
        driver.Settle();
        Assert.True(driver.Shows("Ten players")); // the error doesn't replace it

        response = CreateSuccess("Eleven players");
        page.LoadSquad();

        driver.See("Eleven players");
    }

    /// <summary>The game shows the stored response to a request if the server refuses to answer it again.</summary>
    [Fact]
    public void Cached_content_is_not_used_for_a_request_with_other_arguments()
    {
        game.Preferences.SetString("squad", CreateSuccess("Ten players").EncodeToJson());
        response = CreateError("Closed");
        OpenPage();
        driver.See("Ten players");

        page.LoadSquad(variant: 2);

        driver.See("Closed");
    }

    /// <summary>The page can request several variants of its list, of which it shows variant 0 first.</summary>
    [Theory]
    [InlineData(0, 1000)]
    [InlineData(2, 0)]
    public void Newer_response_keeps_the_scroll_position_only_if_the_request_is_the_same(
        int variant,
        float expectedOffset
    )
    {
        OpenPage();
        driver.See("Eleven players");
        page.Contents.List.ScrollOffset = 1000;

        response = CreateSuccess("Twelve players");
        page.LoadSquad(variant);
        driver.See("Twelve players");

        Assert.Equal(expectedOffset, page.Contents.List.ScrollOffset);
    }

    /// <summary>
    /// A newer response replaces all rows between the two halves of a click. Each row remembers the message of its
    /// response.
    /// </summary>
    [Fact]
    public void Press_during_an_update_counts_for_the_row_that_was_pressed()
    {
        OpenPage();
        driver.See("Eleven players");
        var secondRow = page.Contents.Players.Children[1].ScreenArea.Location;

        driver.Screen.Pointer.Down(secondRow);
        response = CreateSuccess("Twelve players");
        page.LoadSquad();
        driver.Wait(.1);
        driver.Screen.Pointer.Up(secondRow);

        Assert.Equal("Eleven players", page.MessageOfPressedRow);
        driver.See("Twelve players");
    }

    /// <summary>
    /// The page requests variant 1 of its list, then variant 2, and then variant 1 again. The server refuses the last two
    /// requests, each for another reason.
    /// </summary>
    [Fact]
    public void Returning_to_an_earlier_request_does_not_show_the_last_ones_error()
    {
        OpenPage();
        page.LoadSquad(variant: 1);
        driver.See("Eleven players");

        response = CreateError("Closed");
        page.LoadSquad(variant: 2);
        driver.See("Closed");

        response = CreateError("Still on the way");
        page.LoadSquad(variant: 1);
        driver.See("Still on the way");
        driver.DontSee("Closed");
    }

    /// <summary>Some pages need further data before they can show a response, here for three seconds.</summary>
    [Fact]
    public void New_request_discards_a_response_that_is_still_being_completed()
    {
        OpenPage();
        driver.See("Eleven players");
        response = CreateSuccess("All batsmen");
        page.LoadSquad(variant: 1, completionSeconds: 3);
        driver.Wait(1);

        response = CreateSuccess("All bowlers");
        page.LoadSquad(variant: 2);
        driver.See("All bowlers");

        driver.Wait(3); // by now, the first response would have been complete
        Assert.True(driver.Shows("All bowlers"));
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
