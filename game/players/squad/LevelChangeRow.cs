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
            DrawSign(Icon.ArrowDownBold, Palette.Red, Palette.Red.Lighter(.2f));
        else
            DrawSign(Icon.ArrowUpBold, Palette.Green, Palette.Lime);
        canvas.Icon(icon, SignSize + 22, y, 22, Palette.Muted);

        // the levels are aligned to the right, and the name gets the space that is left
        var levelStyle = TextStyles.SmallFigure.Sized(21);
        float newLevelX = W - Texts.Width(newLevel, levelStyle);
        float oldLevelX = newLevelX - (ArrowWidth + 4 + Texts.Width(oldLevel, levelStyle));
        canvas.Text(newLevel, newLevelX, y, levelStyle.In(newColor));
        canvas.Icon(Icon.ArrowRightThin, newLevelX - ArrowWidth / 2 - 2, y, 26, Palette.Disabled);
        canvas.Text(oldLevel, oldLevelX, y, levelStyle.In(oldColor.Opacity(.75f)));
        var nameStyle = TextStyles.Note.In(Palette.Text);
        var (fittedName, fittedStyle) = Texts.Fit(name, nameStyle, oldLevelX - SignSize - 52);
        canvas.Text(fittedName, SignSize + 42, y, fittedStyle);

        void DrawSign(Icon arrow, SKColor color, SKColor arrowColor)
        {
            canvas.Disc(SignSize / 2, y, SignSize / 2, color.Opacity(.3f));
            canvas.Icon(arrow, SignSize / 2, y, 20, arrowColor);
        }
    }
}
