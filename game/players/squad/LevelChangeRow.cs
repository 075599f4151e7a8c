namespace Vantrel.Game;

/// <summary>
/// Shows which of a player's skills has changed, whether it has risen or fallen, and its old and new levels.
/// </summary>
public sealed class LevelChangeRow : Node
{
    const float RowHeight = 34;

    static readonly Dictionary<string, (string Name, Icon Icon)> skillLabels = new()
    {
        ["battingseam"] = ("Bat v seam", Icon.Cricket),
        ["battingspin"] = ("Bat v spin", Icon.Cricket),
        ["battingvariation"] = ("Batting variation", Icon.Cricket),
        ["bowlingmain"] = ("Bowling", Icon.Baseball),
        ["bowlingvariation"] = ("Variation", Icon.Baseball),
        ["fielding"] = ("Fielding", Icon.HandBackRight),
        ["wicketkeeping"] = ("Keeping", Icon.HandBackRight),
        ["experience"] = ("Experience", Icon.Star),
        ["fitness"] = ("Fitness", Icon.Heart),
        ["form"] = ("Form", Icon.TrendingUp),
    };

    readonly SquadChangeRow change;
    readonly string name;
    readonly Icon icon;
    readonly string oldLevel;
    readonly string newLevel;
    readonly SKColor oldColor;
    readonly SKColor newColor;

    public LevelChangeRow(SquadChangeRow change)
    {
        this.change = change;
        Height = RowHeight;
        string key = change.SkillOrTraining.ToLowerInvariant().Replace("_", "").Replace(" ", "");
        (name, icon) = skillLabels.GetValueOrDefault(key, ("", Icon.Whistle));
        IsCondition = key is "fitness" or "form";
        if (IsCondition)
        {
            oldLevel = Player.GetSecondarySkillLevelName(change.FromLevel);
            newLevel = Player.GetSecondarySkillLevelName(change.ToLevel);
            oldColor = Palette.Muted;
            newColor = Palette.Text;
        }
        else
        {
            oldLevel = Player.GetLevelName(change.FromLevel);
            newLevel = Player.GetLevelName(change.ToLevel);
            oldColor = PlayerSkill.ColorOf(oldLevel);
            newColor = PlayerSkill.ColorOf(newLevel);
        }
    }

    /// <summary>Whether the change is in fitness or form, which rise and fall all the time, unlike skills.</summary>
    public bool IsCondition { get; }

    /// <summary>The number of levels gained; negative if levels were lost.</summary>
    public int LevelsGained => change.ToLevel - change.FromLevel;

    /// <summary>
    /// Draws an arrow for the direction of the change, the skill's icon and name, and its levels at the right edge.
    /// </summary>
    protected override void Draw(SKCanvas canvas)
    {
        const float IconX = 49;
        const float NameX = 69;
        const float ArrowWidth = 30;
        float y = H / 2;
        var levelStyle = TextStyles.SmallFigure.WithSize(21);
        float newLevelX = W - Texts.MeasureWidth(newLevel, levelStyle);
        float arrowX = newLevelX - ArrowWidth / 2 - 2;
        float oldLevelX = newLevelX - (ArrowWidth + 4 + Texts.MeasureWidth(oldLevel, levelStyle));

        DrawDirection(canvas);
        canvas.DrawIcon(icon, IconX, y, 22, Palette.Muted);
        float nameWidth = oldLevelX - 10 - NameX;
        var (fittedName, nameStyle) = Texts.Fit(name, TextStyles.Note.WithColor(Palette.Text), nameWidth);
        canvas.DrawText(fittedName, NameX, y, nameStyle);

        canvas.DrawText(oldLevel, oldLevelX, y, levelStyle.WithColor(oldColor.WithOpacity(.75f)));
        canvas.DrawIcon(Icon.ArrowRightThin, arrowX, y, 26, Palette.Disabled);
        canvas.DrawText(newLevel, newLevelX, y, levelStyle.WithColor(newColor));
    }

    /// <summary>
    /// Draws a green disc with an arrow that points up or, if levels were lost, a red one that points down.
    /// </summary>
    void DrawDirection(SKCanvas canvas)
    {
        const float Radius = 13.5f;
        var (arrow, color, arrowColor) =
            LevelsGained < 0
                ? (Icon.ArrowDownBold, Palette.Red, Palette.Red.Lighten(.2f))
                : (Icon.ArrowUpBold, Palette.Green, Palette.Lime);
        canvas.DrawDisc(Radius, H / 2, Radius, color.WithOpacity(.3f));
        canvas.DrawIcon(arrow, Radius, H / 2, 20, arrowColor);
    }
}
