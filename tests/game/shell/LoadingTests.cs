using Vantrel.Core;
using Vantrel.Look;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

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
        public TwoTabs Parts => View;

        /// <summary>The message of the response that filled the pressed row. Null if no row has been pressed.</summary>
        public string? Pressed { get; private set; }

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
                        row.Pressed = () => Pressed = answer.Message;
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
    ApiResponse answer = new() { Status = "SUCCESS", Message = "Eleven players" };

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
                    return answer;
                },
            }
        );
        driver = new(game);
    }

    void Open()
    {
        page.Initialize(game, new ToSearch());
        game.ParentPanel.Add(page.RootView);
        page.Start();
    }

    [Fact]
    public void Tab_loads_its_content_when_opened_and_can_retry_after_an_error()
    {
        Open();
        driver.See("Eleven players");
        Assert.Equal(["squad"], requestedPaths);

        answer = new() { Status = "ERROR", Message = "Nobody knows" };
        driver.Tap("Rivals");
        driver.See("Nobody knows");
        answer = new() { Status = "SUCCESS", Message = "Millbrook Flames" };
        driver.Tap("Try again");
        driver.See("Millbrook Flames");
        driver.DontSee("Nobody knows");
    }

    [Fact]
    public void Cached_content_stays_until_a_newer_response_arrives()
    {
        game.Preferences.SetString("squad", new ApiResponse { Message = "Ten players" }.EncodeToJson());
        answer = new() { Status = "ERROR", Message = "Closed" };
        Open();
        driver.See("Ten players");
        driver.Wait(.5);
        Assert.True(driver.Shows("Ten players"));

        answer = new() { Status = "SUCCESS", Message = "Eleven players" };
        page.LoadSquad();
        driver.See("Eleven players");

        // a request with other arguments doesn't use the cached response
        answer = new() { Status = "ERROR", Message = "Closed" };
        page.LoadSquad(variant: 2);
        driver.See("Closed");
    }

    [Fact]
    public void Newer_response_to_the_same_request_keeps_the_scroll_position()
    {
        Open();
        driver.See("Eleven players");
        page.Parts.List.ScrollOffset = 1000;
        answer = new() { Status = "SUCCESS", Message = "Twelve players" };
        page.LoadSquad();
        driver.See("Twelve players");
        Assert.Equal(1000, page.Parts.List.ScrollOffset);

        answer = new() { Status = "SUCCESS", Message = "Somebody else's" };
        page.LoadSquad(variant: 2);
        driver.See("Somebody else's");
        Assert.Equal(0, page.Parts.List.ScrollOffset);
    }

    [Fact]
    public void Press_during_an_update_counts_for_the_row_that_was_pressed()
    {
        Open();
        driver.See("Eleven players");
        var at = page.Parts.Players.Children[1].ScreenArea.Location;
        driver.Screen.Pointer.Down(at);
        answer = new() { Status = "SUCCESS", Message = "Twelve players" };
        page.LoadSquad();
        driver.Wait(.1);
        driver.Screen.Pointer.Up(at);
        Assert.Equal("Eleven players", page.Pressed);
        driver.See("Twelve players");
    }

    [Fact]
    public void Returning_to_an_earlier_request_does_not_show_the_last_ones_error()
    {
        Open();
        page.LoadSquad(variant: 1);
        driver.See("Eleven players");
        answer = new() { Status = "ERROR", Message = "Closed" };
        page.LoadSquad(variant: 2);
        driver.See("Closed");
        answer = new() { Status = "ERROR", Message = "Still on the way" };
        page.LoadSquad(variant: 1);
        driver.See("Still on the way");
    }

    [Fact]
    public void New_request_discards_a_response_that_is_still_being_completed()
    {
        Open();
        driver.See("Eleven players");
        answer = new() { Status = "SUCCESS", Message = "All batsmen" };
        page.LoadSquad(variant: 1, completionSeconds: 3);
        driver.Wait(1);
        answer = new() { Status = "SUCCESS", Message = "All bowlers" };
        page.LoadSquad(variant: 2);
        driver.See("All bowlers");
        driver.Wait(3);
        driver.See("All bowlers");
    }

    [Fact]
    public void Popup_closes_when_its_page_is_destroyed()
    {
        Open();
        page.ShowPopup("Are you sure?");
        driver.See("Are you sure?");
        page.RootView.Destroy();
        driver.DontSee("Are you sure?");
    }
}
