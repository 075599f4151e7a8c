/*
 * Checks that the game manager's navigation methods open a page and hand it the right arguments.
 * One test finds these methods by reflection and calls each with made-up arguments; the others
 * call chosen methods and read the bundle of the controller that ends up on top.
 */
using System.Reflection;
using Vantrel.Core;
using Xunit.Abstractions;

namespace Vantrel.Game.Tests;

public class NavigationTests(ITestOutputHelper output)
{
    /// <summary>
    /// The comparison is case-sensitive, so both spellings of "goto" are needed.
    /// </summary>
    static readonly string[] ways = ["goto", "goTo", "open"];
    static readonly string[] others =
    [
        nameof(GameManager.openPopup), nameof(GameManager.openLink), nameof(GameManager.gotoUnderMaintenancePage), nameof(GameManager.gotoUpdateRequired),
    ];

    readonly GameManager game = Games.New();

    [Fact]
    public void Every_way_leads_to_a_page()
    {
        var play = new Play(game);
        var opened = new SortedSet<string>();
        var coming = new SortedSet<string>();
        foreach (var way in typeof(GameManager).GetMethods().Where(method => ways.Any(method.Name.StartsWith) && !others.Contains(method.Name)))
        {
            // Clears popups and reloads the layout, or a popup left by the previous method would
            // be taken for this one's page.
            game.popup_canvas.DestroyChildren();
            game.loadPanelInParentPanel("PageLayout");
            play.Screen.Guarded(() => way.Invoke(game, [.. way.GetParameters().Select(Argument)]));
            play.Wait(0);

            var page = Top();
            Assert.True(page != null, way.Name);
            opened.Add(page!.Template);
            if (page is ComingController) coming.Add(page.Template);
        }
        output.WriteLine($"{coming.Count} of {opened.Count} pages are still to be built: {string.Join(", ", coming)}");
    }

    /// <summary>
    /// Value types get their default, such as 0; a class needs a public parameterless constructor,
    /// or this throws.
    /// </summary>
    static object? Argument(ParameterInfo parameter) =>
        parameter.HasDefaultValue ? parameter.DefaultValue
        : parameter.ParameterType == typeof(string) ? "any"
        : Activator.CreateInstance(parameter.ParameterType);

    /// <summary>
    /// A popup's controller comes before the page beneath it, and a page inside the layout before
    /// the panel itself.
    /// </summary>
    BaseController? Top() =>
        game.popup_canvas.Children.OfType<View>().LastOrDefault()?.Controller as BaseController
        ?? (game.getCurrentPageLayoutController() is { } frame ? frame.active_content_panel_instance : game.active_panel_instance);

    [Fact]
    public void Pages_get_their_arguments_by_name()
    {
        _ = new Play(game);
        var asked = new Bundle();
        asked.setInt("id", 3);
        game.gotoSquad(5, asked, back_button_allowed: true);
        game.gotoSquad(6, asked);
        // The reused bundle must hold 6, not 3 or 5. The fallback of true makes the check fail if
        // the flag is missing.
        Assert.Equal((6, false), (Top()!.bundle.getInt("id", 0), Top()!.bundle.getBool("dont_add_last_page_to_stack", true)));

        game.gotoEliteAcademyPage();
        Assert.Empty(Top()!.bundle.int_vals);
        game.gotoCreditsPage("PlayerProfile");
        Assert.Equal("Hud-PlayerProfile", Top()!.bundle.getString("referral", ""));
    }

    /// <summary>
    /// Different case or a leading path must still find the page; the fallback 0 can't pass for 8.
    /// </summary>
    [Theory]
    [InlineData("SetOrderNewPage"), InlineData("setordernewpage"), InlineData("Prefebs/SetOrder/SetOrderNewPage")]
    public void A_server_names_pages_as_it_likes(string name)
    {
        _ = new Play(game);
        game.loadPanelFromAssetBundle(name, new() { int_vals = [new() { key = "id", value = 8 }] });
        Assert.Equal(8, Top()!.bundle.getInt("id", 0));
    }
}
