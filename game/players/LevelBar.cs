/*
 * Shows a level as a coloured word over a bar, with an icon for the progress within that level.
 * The Show for a skill looks up word, colour and value, then passes them to the general Show,
 * which form, fitness and experience use directly. Each call also replaces the hint and the press
 * action, so a reused bar doesn't keep those of the player before.
 */
namespace Vantrel.Game;

/// <summary>Where a player stands on a scale: the name of his level, and how far up it is. Pressing it explains the scale.</summary>
public sealed class LevelBar : Pressable
{
    readonly Label name = new("", Letter.Label), level = new("", Letter.SmallFigure) { Grow = 1 };
    readonly Picture subSkill = new("", 26) { Active = false };
    readonly Bar bar = new(0, Palette.Blue);

    /// <summary>
    /// Sub skills count from 1, so 1 is "Low" and 3 is "Very High".
    /// </summary>
    static readonly string[] subSkillLevels = ["Low", "High", "Very High"];

    public LevelBar() => Add(new Column
    {
        Gap = 2,
        Children = [name, new Row { Gap = Space.Tiny, Height = 32, Children = [level, subSkill] }, bar],
    });

    /// <summary>
    /// The level's word is the source of both the colour and the bar's length, so the two can't
    /// disagree.
    /// </summary>
    public void Show(PlayerSkill skill, Player player)
    {
        string word = skill.Level(player);
        var color = Palette.hexToColor(AppHelper.getPrimarySkillColor(word)).Lighter(.25f);
        Show(skill.Name, word, Player.getPrimarySkillValue(word), SkillScale.Top, color, LevelHint.Skill, skill.SubSkill(player));
    }

    /// <param name="sub_skill">How far he is within his level, as <see cref="PlayerSubSkills"/> has it.</param>
    public void Show(string name, string word, int value, int of, SKColor color, Func<string, Hint> explain, int sub_skill)
    {
        (this.name.Text, level.Text, level.Style) = (name, word, Letter.SmallFigure.In(color));
        (bar.Value, bar.Color) = ((float)value / of, color);

        var game = GameManager.Of(this);
        // Without a game or its user data, the tutorial counts as not completed.
        subSkill.Source = PlayerSubSkills.getSubSkillLevelIconPath(sub_skill, game?.current_user_data?.has_completed_tutorial == true);
        subSkill.Active = subSkill.Source != "";
        // Only a locked icon leads to the offer; otherwise null clears an earlier one.
        Pressed = subSkill.Source.EndsWith("locked") ? () => OfferSubSkills(game!) : null;
        Tip = () =>
        {
            // The step is added to this hint, so explain has to return a new one at each call.
            var hint = explain(word);
            // 0 or anything above 3 finds no step, and the hint stays as it is.
            if (subSkillLevels.ElementAtOrDefault(sub_skill - 1) is { } step) hint.Add(new Label($"Sub skill level: {step}", Letter.Body.In(Palette.Ink)));
            return hint;
        };
    }

    /// <summary>Members see how far a skill is within its level.</summary>
    static void OfferSubSkills(GameManager game)
    {
        // Logged before the dialog is answered, so it counts offers shown, not accepted.
        game.logPurchaseEventOnServer("CORVY_SUBSKILLS_CLICKED_POPUP_SEEN");
        game.showConfirmationDialog(
            "Sub Skills", "Want to know when the player will level up his skill? Just see his sub-skills.", "Corvalant", "Later",
            () => game.openCorvyFeature(1, "sub-skills-indicator"), null);
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        if (Marked) canvas.Outline(Box.Grown(6), Space.Small, SKColors.White, 3);
    }
}
