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
        Children = [stars = new(discipline), figure, note];
    }

    public void Show(MatchPerformance match)
    {
        bool bats = discipline == Discipline.Batting;
        bool tookPart = bats ? match.BallsFaced > 0 : match.OversBowled != "";
        if (!tookPart)
        {
            figure.Text = "-";
            note.Text = "";
        }
        else if (bats)
        {
            figure.Text = $"{match.RunsScored}{(match.IsNotOut ? "*" : "")}";
            note.Text = Quantity.Of(match.BallsFaced, "ball");
        }
        else
        {
            figure.Text = Format.Bowling(match.Wickets, match.RunsConceded);
            note.Text = $"{match.OversBowled} overs";
        }
        stars.Stars = (bats ? match.BattingPower : match.BowlingPower) / (float)StarUnits.Coarse;
        stars.Active = stars.Stars > 0;
        Alpha = tookPart ? 1 : .45f;
    }
}
