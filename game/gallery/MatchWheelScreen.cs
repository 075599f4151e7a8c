/*
 * Lets a wheel settle each ball of the match whose score and ground the base class keeps. Ask
 * fills the panel with the wheel, two chances and two duellists, and ties the wheel's button to
 * Spin. Spin picks a part, turns the wheel to it, and then awaits Play with the name of that part.
 */
namespace Vantrel.Game;

/// <summary>The wheel decides a ball: the wider the part, the likelier the outcome.</summary>
public sealed class MatchWheelScreen : MatchScreen
{
    /// <summary>
    /// The widths add up to 1. The names go to Play as outcomes, so each has to be W or a whole
    /// number.
    /// </summary>
    public readonly Wheel Wheel = new(
        new("4", .2f, Palette.Blue), new("1", .17f, Palette.Green), new("W", .08f, Palette.Red), new("2", .16f, Palette.Cyan),
        new("0", .11f, Palette.Off), new("6", .13f, Palette.Violet), new("1", .15f, Palette.Green)) { Anchor = new(.5f, 0), Shift = new(0, -Space.Medium - 4) };

    /// <summary>
    /// The chances are typed in, not computed: 33% is .2 for the 4 plus .13 for the 6, so a new
    /// width needs a new text.
    /// </summary>
    protected override Node Ask()
    {
        Wheel.Spin.Pressed = () => Run(Spin);
        return new MatchAsk
        {
            Height = 506,
            Children =
            [
                new Node
                {
                    Grow = 1,
                    Children =
                    [
                        Chance("Boundary", "33%", Palette.Lime, new(0, 0)),
                        Chance("Wicket", "8%", Palette.Red, new(1, 0)),
                        Duellist(Sample.Hawks, "18", "Mehra", "21", new(0, 1)),
                        Duellist(Sample.Flames, "7", "Quill", "1/12", new(1, 1)),
                        Wheel,
                    ],
                },
            ],
        };
    }

    async Task Spin()
    {
        // An index rather than a name, because 1 stands on two parts. Next leaves out its upper
        // bound, so the index always fits.
        int part = Random.Shared.Next(Wheel.Parts.Length);
        // Off until Play has finished, so that a second press can't start a ball while this one is
        // still being counted.
        Wheel.Spin.Enabled = false;
        await Wheel.SpinTo(part).Ended();
        await Play(Wheel.Parts[part].Name);
        Wheel.Spin.Enabled = true;
    }

    static Column Chance(string name, string figure, SKColor color, SKPoint corner) => new()
    {
        Anchor = corner,
        Cross = corner.X == 0 ? Cross.Start : Cross.End,
        Children = [new Label(name, Letter.Label), new Label(figure, Letter.SmallScore.In(color.Lighter(.15f)))],
    };

    static Column Duellist(SampleClub club, string number, string name, string figure, SKPoint corner) => new()
    {
        Anchor = corner,
        Cross = corner.X == 0 ? Cross.Start : Cross.End,
        Children = [new JerseyView(club.Kit, 84, number), new Label(name, Letter.SmallName), new Label(figure, Letter.Figure)],
    };
}
