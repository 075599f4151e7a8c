/*
 * Lays out a partnership in two lines: the total between the figures of the two batsmen, and below
 * it a bar for the runs of each.
 */
namespace Vantrel.Game;

/// <summary>Two batsmen and what each has given to their runs.</summary>
sealed class PartnershipRow : Column
{
    /// <summary>
    /// The scale is fixed, not taken from the best pair, so bars compare across both innings: 30
    /// runs give 30 / 60 = .5.
    /// </summary>
    const float FullBar = 60;

    public PartnershipRow(Partnership pair, SKColor color)
    {
        (Gap, Padding) = (Space.Tiny, new Inset(Space.Small, Space.Tiny));
        Add(new Row
        {
            Gap = Space.Small,
            Children = [Figures(pair.player_1, 0), new Label($"{pair.total_runs} ({pair.total_balls})", Letter.Figure.Sized(28)), Figures(pair.player_2, 1)],
        });
        Add(new Row { Gap = Space.Small, Children = [Share(pair.player_1, color), Share(pair.player_2, color)] });
    }

    static Label Figures(PartnershipPlayer player, float side) => new($"{Player.getLastName(player.player_name)} {player.runs} ({player.balls})", Letter.Note.In(Palette.Text)) { Grow = 1, Align = side };

    static Bar Share(PartnershipPlayer player, SKColor color) => new(player.runs / FullBar, color) { Grow = 1 };
}
