using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests that nothing is cut off on the pages of the gallery.</summary>
public class TextFitTests
{
    const float Step = .05f;

    /// <summary>How far a button may leave its page or panel, because nobody would notice it.</summary>
    const float Tolerance = 3;

    /// <summary>Shows a page for some time, so that its animations have ended.</summary>
    static Screen Show(Node page, float seconds)
    {
        var screen = new Screen();
        screen.Failed += error => throw error;
        screen.Add(page);
        for (float passed = 0; passed < seconds; passed += Step)
            screen.Step(Step);
        return screen;
    }

    /// <summary>Names may be cut off with an ellipsis, but not the text of a button or the title of a page.</summary>
    [Fact]
    public void Buttons_and_titles_are_never_cut_off()
    {
        var cutTexts = new List<string>();
        foreach (var (name, page) in new Gallery().Pages)
        {
            var screen = Show(page.Build(), page.Seconds);
            foreach (var node in screen.DescendantsAndSelf().Where(IsVisibleButtonOrTitle))
            {
                string? cutText = ScreenText.ReadAll(screen, node).FirstOrDefault(text => text.EndsWith('…'));
                if (cutText != null)
                    cutTexts.Add($"{name}: {cutText} in {node.Name}");
            }
        }

        Assert.Empty(cutTexts);
    }

    [Fact]
    public void Buttons_stay_within_their_panels()
    {
        var problems = new List<string>();
        foreach (var (name, page) in new Gallery().Pages)
        {
            var screen = Show(page.Build(), page.Seconds);
            var buttons = screen.DescendantsAndSelf().Where(IsVisibleButton);
            problems.AddRange(buttons.Where(LeavesPanel).Select(button => $"{name}: {button.Name}"));
        }

        Assert.Empty(problems);
    }

    static bool IsVisibleButtonOrTitle(Node node) =>
        node is { IsVisible: true, W: > 0 } and (Button or PriceButton or TopBar or Tabs or Heading);

    static bool IsVisibleButton(Node node) => node is Pressable && IsVisibleButtonOrTitle(node);

    /// <summary>The classic layout leaves less room for the same pages.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void No_button_is_below_the_edge_of_its_page(bool isClassic)
    {
        var hiddenButtons = OpenGamePages(isClassic).SelectMany(FindButtonsBelow);

        Assert.Empty(hiddenButtons);
    }

    /// <summary>Opens all pages of the game that are in the gallery, one after another.</summary>
    static IEnumerable<View> OpenGamePages(bool isClassic)
    {
        foreach (var page in new Gallery().Pages.Values.Select(sample => sample.Build()).OfType<GamePage>())
        {
            page.IsClassic = isClassic;
            Show(page, seconds: 1);
            if (page.Game.Page?.RootView is { } view)
                yield return view;
        }
    }

    /// <summary>Names the buttons that are cut off at the bottom of a page, and can't be scrolled to.</summary>
    static IEnumerable<string> FindButtonsBelow(View page) =>
        page.DescendantsAndSelf()
            .OfType<Button>()
            .Where(button => button is { IsVisible: true, W: > 0 })
            .Where(button => FindAround<ScrollView>(button) == null)
            .Where(button => button.GetAreaIn(page).Bottom > page.H + Tolerance)
            .Select(button => $"{page.GetType().Name}: {button.Name}");

    static bool LeavesPanel(Node button)
    {
        var container = FindAround<Node>(button, node => node is Panel or ScrollView);
        if (container is not Panel panel)
            return false;
        var area = button.GetAreaIn(panel);
        return area.Bottom > panel.H + Tolerance || area.Right > panel.W + Tolerance;
    }

    /// <summary>Finds the innermost node of a kind that contains the given one, or null.</summary>
    static T? FindAround<T>(Node node, Func<T, bool>? isWanted = null)
        where T : Node
    {
        for (var around = node.Parent; around != null; around = around.Parent)
            if (around is T found && isWanted?.Invoke(found) != false)
                return found;
        return null;
    }
}
