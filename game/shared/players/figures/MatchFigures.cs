namespace Vantrel.Game;

/// <summary>A player's batting or bowling figures in a match, with the stars that the player had before it.</summary>
sealed class MatchFigures : Column
{
    readonly Discipline discipline;
    readonly DisciplineRating stars;
    readonly Label figure = new("", TextStyles.Figure), note = new("", TextStyles.SmallNote);

    public MatchFigures(Discipline discipline) =>
        (this.discipline, Width, Align, Gap, Children) = (discipline, 96, Align.Center, 0, [stars = new(discipline), figure, note]);

    public void Show(MatchPerformance match)
    {
        bool bats = discipline == Discipline.Batting, tookPart = bats ? match.BallsFaced > 0 : match.OversBowled != "";
        (figure.Text, note.Text) = !tookPart ? ("-", "")
            : bats ? ($"{match.RunsScored}{(match.IsNotOut ? "*" : "")}", Quantity.Of(match.BallsFaced, "ball"))
            : (Format.Bowling(match.Wickets, match.RunsConceded), $"{match.OversBowled} overs");
        stars.Stars = (bats ? match.BattingPower : match.BowlingPower) / (float)StarUnits.Coarse;
        (stars.Active, Alpha) = (stars.Stars > 0, tookPart ? 1 : .45f);
    }
}
