/*
 * Builds its stars and two labels once, for a fixed discipline, and refills the same nodes from a
 * performance with each call of Show.
 */
namespace Vantrel.Game;

/// <summary>A player's batting or bowling figures in a match, with the stars that the player had before it.</summary>
sealed class MatchFigures : Column
{
    readonly Discipline discipline;
    readonly DisciplineRating stars;
    readonly Label figure = new("", TextStyles.Figure);
    readonly Label note = new("", TextStyles.SmallNote);

    public MatchFigures(Discipline discipline)
    {
        this.discipline = discipline;
        Width = 96;
        Align = Align.Center;
        Gap = 0;
        stars = new(discipline);
        Children = [stars, figure, note];
    }

    public void Show(MatchPerformance match)
    {
        bool isBatting = discipline == Discipline.Batting;
        // Batting needs at least one ball faced, so a batsman who was out without facing one gets
        // the dash, as does a bowler whose overs are empty.
        bool tookPart = isBatting ? match.BallsFaced > 0 : match.OversBowled != "";
        if (!tookPart)
        {
            figure.Text = "-";
            note.Text = "";
        }
        else if (isBatting)
        {
            figure.Text = $"{match.RunsScored}{(match.IsNotOut ? "*" : "")}";
            note.Text = Quantity.Of(match.BallsFaced, "ball");
        }
        else
        {
            figure.Text = Format.Bowling(match.Wickets, match.RunsConceded);
            note.Text = $"{match.OversBowled} overs";
        }
        int power = isBatting ? match.BattingPower : match.BowlingPower;
        // The cast keeps fractions of a star, which a division of whole numbers would drop. This
        // runs even if the player took no part, so the stars stay beside a dash.
        stars.Stars = power / (float)StarUnits.Coarse;
        stars.Active = stars.Stars > 0;
        Alpha = tookPart ? 1 : .45f;
    }
}
