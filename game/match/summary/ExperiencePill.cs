/*
 * Shows the largest gain of the match on a pill, and lists the gains in a hint that is built when
 * it is asked for.
 */
namespace Vantrel.Game;

/// <summary>How much experience a match has brought. Pressed, it tells whom.</summary>
sealed class ExperiencePill : Touchable
{
    const float Wide = 420;

    public ExperiencePill(MatchSummeryData data)
    {
        // Gains of 3, 5 and 2 show "+5". Max throws on an empty list, so there must be at least
        // one entry.
        int most = data.players_experience_log_data.Max(entry => entry.skill_increase);
        Child = new Pill($"+{most} experience", Palette.Cyan) { Icon = Icon.School, Filled = true };
        Tip = () => Explain(data);
    }

    /// <summary>Where whole elevens have played, all have gained the same.</summary>
    static Hint Explain(MatchSummeryData data)
    {
        // Looked for anywhere in the match type and without regard to case; one hit replaces the
        // list of players with a single sentence.
        string[] of_elevens = ["league", "cup", "playoff match"];
        if (of_elevens.Any(type => data.match.type.Contains(type, StringComparison.OrdinalIgnoreCase)))
            return new("All the players who played this match have received experience.");
        var hint = new Hint("These players have earned valuable experience from this match");
        foreach (var entry in data.players_experience_log_data)
            hint.Add(new Row
            {
                Width = Wide,
                Children = [new Label(entry.player_name, Letter.SmallName.In(Palette.Ink)) { Grow = 1 }, new Label($"{entry.skill_increase} points", Letter.Note.In(Palette.Ink))],
            });
        return hint;
    }
}
