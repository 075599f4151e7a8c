/*
 * Build fills a PlayerView with a fixed sample player, starts on the batting traits, and connects
 * the view's events to the two Show overloads: one redraws the traits, the other opens a single
 * trait above the page.
 */
namespace Vantrel.Game;

/// <summary>The traits of an invented player, on his page.</summary>
public sealed class PlayerTraitsScreen : KeyScreen
{
    static readonly Player player = SampleMarket.Star;

    readonly PlayerView view = new();

    /// <summary>One of them is looked at.</summary>
    public bool ShowsTrait { get; init; }

    protected override Node Build()
    {
        view.Show(player, own: true);
        Show(bowling: false);
        // Index 1 is the bowling tree; any other index shows batting.
        view.Traits.Trees.Changed += tree => Show(tree == 1);
        view.Traits.Tree.Changed += Show;
        view.Traits.HelpButton.Pressed = () => Screen!.Above.Add(new AcademyGuideView());
        // Choosing the section and opening the trait are deferred through Soon, so they run in
        // that order.
        Screen!.Soon(() =>
        {
            view.Sections.Choose(2);
            if (ShowsTrait) Show(SampleAcademy.Learnt.Batting.Tier2[1]);
        });
        return Framed(view, place: 1);
    }

    void Show(bool bowling) => view.Traits.Show(player, SampleAcademy.Learnt, bowling);

    void Show(SkillCharacteristics trait) => Screen!.Above.Add(new TraitView()).Show(player, trait, SampleAcademy.Learnt);
}
