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
    readonly string name,
        oldLevel,
        newLevel;
    readonly Icon icon;
    readonly SKColor before,
        after;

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
        }
        else
        {
            oldLevel = Player.GetLevelName(change.FromLevel);
            newLevel = Player.GetLevelName(change.ToLevel);
        }
        if (IsCondition)
        {
            before = Palette.Muted;
            after = Palette.Text;
        }
        else
        {
            before = PlayerSkill.ColorOf(oldLevel);
            after = PlayerSkill.ColorOf(newLevel);
        }
    }

    /// <summary>Whether the change is in fitness or form, which rise and fall all the time, unlike skills.</summary>
    public bool IsCondition { get; }

    /// <summary>The number of levels gained; negative if levels were lost.</summary>
    public int LevelsGained => change.ToLevel - change.FromLevel;

    protected override void Draw(SKCanvas canvas)
    {
        const float Sign = 27;
        const float Arrow = 30;
        bool down = LevelsGained < 0;
        float y = H / 2;
        canvas.Disc(Sign / 2, y, Sign / 2, (down ? Palette.Red : Palette.Green).Opacity(.3f));
        canvas.Icon(
            down ? Icon.ArrowDownBold : Icon.ArrowUpBold,
            Sign / 2,
            y,
            20,
            down ? Palette.Red.Lighter(.2f) : Palette.Lime
        );
        canvas.Icon(icon, Sign + 22, y, 22, Palette.Muted);
        var style = TextStyles.SmallFigure.Sized(21);
        float wide = Texts.Width(newLevel, style);
        float at = W - wide;
        canvas.Text(newLevel, at, y, style.In(after));
        canvas.Icon(Icon.ArrowRightThin, at - Arrow / 2 - 2, y, 26, Palette.Disabled);
        at -= Arrow + 4 + Texts.Width(oldLevel, style);
        canvas.Text(oldLevel, at, y, style.In(before).In(before.Opacity(.75f)));
        var (shown, label) = Texts.Fit(name, TextStyles.Note.In(Palette.Text), at - Sign - 52);
        canvas.Text(shown, Sign + 42, y, label);
    }
}
