using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class TextFitTests
{
    const float Step = .05f;
    const float SettleSeconds = 1;
    const float Tolerance = 3;

    /// <summary>Names may be cut off with an ellipsis, but not the text of a button or the title of a page.</summary>
    [Fact]
    public void Buttons_and_titles_are_never_cut_off()
    {
        var cut = new List<string>();
        foreach (var (name, page) in new Gallery().Pages)
        {
            var screen = new Screen();
            screen.Failed += error => throw error;
            screen.Add(page.Build());
            for (float passed = 0; passed < page.Seconds; passed += Step)
                screen.Step(Step);
            foreach (
                var node in screen
                    .DescendantsAndSelf()
                    .Where(node =>
                        node is Button or PriceButton or TopBar or Tabs or Heading && node.IsVisible && node.W > 0
                    )
            )
            {
                if (ScreenText.ReadAll(screen, node).FirstOrDefault(text => text.EndsWith('…')) is { } text)
                    cut.Add($"{name}: {text} in {node.Name}");
                if (node is Pressable && LeavesPanel(node))
                    cut.Add($"{name}: {node.Name} leaves its panel");
            }
        }
        Assert.Empty(cut);
    }

    /// <summary>The classic layout leaves less room for the same pages.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Buttons_stay_within_the_page_in_the_modern_and_the_classic_layout(bool isClassic)
    {
        var hidden = new List<string>();
        foreach (var (name, sample) in new Gallery().Pages)
        {
            if (sample.Build() is not GamePage page)
                continue;
            page.IsClassic = isClassic;
            var screen = new Screen();
            screen.Failed += error => throw error;
            screen.Add(page);
            for (float passed = 0; passed < SettleSeconds; passed += Step)
                screen.Step(Step);
            if (page.Game.Page?.RootView is not { } view)
                continue;
            hidden.AddRange(
                view.DescendantsAndSelf()
                    .OfType<Button>()
                    .Where(button =>
                        button is { IsVisible: true, W: > 0 }
                        && !IsInScroll(button)
                        && button.GetAreaIn(view).Bottom > view.H + Tolerance
                    )
                    .Select(button => $"{name}: {button.Name}")
            );
        }
        Assert.Empty(hidden);
    }

    static bool IsInScroll(Node node)
    {
        var around = node.Parent;
        while (around is not (null or ScrollView))
            around = around.Parent;
        return around != null;
    }

    static bool LeavesPanel(Node button)
    {
        var panel = button.Parent;
        while (panel is not (null or Panel or ScrollView))
            panel = panel.Parent;
        return panel is Panel
            && button.GetAreaIn(panel) is var place
            && (place.Bottom > panel.H + Tolerance || place.Right > panel.W + Tolerance);
    }
}
