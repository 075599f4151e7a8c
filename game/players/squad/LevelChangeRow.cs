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

    protected override void Draw(SKCanvas canvas)
    {
        const float SignSize = 27;
        const float ArrowWidth = 30;
        float y = H / 2;

        if (LevelsGained < 0)
            DrawSign(Icon.ArrowDownBold, Palette.Red, Palette.Red.Lighten(.2f));
        else
            DrawSign(Icon.ArrowUpBold, Palette.Green, Palette.Lime);
        canvas.DrawIcon(icon, SignSize + 22, y, 22, Palette.Muted);

        // the levels are aligned to the right, and the name gets the space that is left
        var levelStyle = TextStyles.SmallFigure.WithSize(21);
        float newLevelX = W - Texts.MeasureWidth(newLevel, levelStyle);
        float oldLevelX = newLevelX - (ArrowWidth + 4 + Texts.MeasureWidth(oldLevel, levelStyle));
        canvas.DrawText(newLevel, newLevelX, y, levelStyle.WithColor(newColor));
        canvas.DrawIcon(Icon.ArrowRightThin, newLevelX - ArrowWidth / 2 - 2, y, 26, Palette.Disabled);
        canvas.DrawText(oldLevel, oldLevelX, y, levelStyle.WithColor(oldColor.WithOpacity(.75f)));
        var nameStyle = TextStyles.Note.WithColor(Palette.Text);
        var (fittedName, fittedStyle) = Texts.Fit(name, nameStyle, oldLevelX - SignSize - 52);
        canvas.DrawText(fittedName, SignSize + 42, y, fittedStyle);

        void DrawSign(Icon arrow, SKColor color, SKColor arrowColor)
        {
            canvas.DrawDisc(SignSize / 2, y, SignSize / 2, color.WithOpacity(.3f));
            canvas.DrawIcon(arrow, SignSize / 2, y, 20, arrowColor);
        }
    }
}
