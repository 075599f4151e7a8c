namespace Vantrel.Game;

/// <summary>
/// The team's training focus for a match: a picture, the skills that it improves, and the players who have trained
/// already.
/// </summary>
public sealed class TrainingFocusPanel : Panel
{
    const float TextWidth = 372;
    const float FigureOffset = 172;
    const float GroundY = 210;

    /// <summary>
    /// Lets the manager choose the focus. Once a player has trained, the focus is locked, and pressing the button
    /// explains why.
    /// </summary>
    public readonly Button ChangeButton = new("Change", ButtonKind.Secondary) { Small = true };

    readonly Label name = new("", TextStyles.BigTitle) { Shadow = true };
    readonly Grid skillShares = new() { Columns = 2, Gap = Space.Small };

    /// <summary>The server's message about how long the focus can still be changed.</summary>
    readonly Label deadline = new("", TextStyles.Label.WithColor(Palette.Text));
    readonly Row slots = new() { Gap = Space.Small, Grow = 1 };
    Exercise exercise;
    PlayerAppearance appearance = Shirts.All[0].CreateAppearance();

    public TrainingFocusPanel()
    {
        Height = 300;
        Gap = Space.Small;
        Padding = new Inset(Space.Medium + 4, Space.Medium);
        Background = DrawScene;
        var heading = new Column { Children = [deadline, name] };
        Add(
            new Column
            {
                Width = TextWidth,
                Grow = 1,
                Gap = Space.Small,
                Children = [heading, skillShares],
            }
        );
        Add(
            new Row
            {
                Gap = Space.Medium,
                Height = 76,
                Children = [slots, ChangeButton],
            }
        );
    }

    /// <param name="shirt">The club's shirt.</param>
    /// <param name="selectedPlayers">The players who are selected to train for a later match.</param>
    public void Show(TrainableMatchData match, Shirt shirt, IReadOnlyList<Player> selectedPlayers)
    {
        var focus = TrainingFocus.Of(match.CurrentTrainingType.Name);
        name.Text = focus.Label;
        exercise = focus.Exercise;
        appearance = shirt.CreateAppearance();
        skillShares.DestroyChildren();
        foreach (var (skill, percent) in focus.Skills)
            skillShares.Add(new Share(skill, percent, isSmall: focus.Skills.Length > 2));
        ChangeButton.Icon = match.CanChangeTrainingFocus ? Icon.SwapHorizontal : Icon.Lock;
        deadline.Text = match.FocusDeadlineText == "" ? "Team focus" : match.FocusDeadlineText;
        ShowSlots(match, selectedPlayers);
        Invalidate();
    }

    void ShowSlots(TrainableMatchData match, IReadOnlyList<Player> selectedPlayers)
    {
        var trainedSlots = match.CompletedTrainings.Select(log => new TrainingSlot(log.Player, log.SkillIndexIncrease));
        var selectedSlots = selectedPlayers.Select(player => new TrainingSlot(player));
        TrainingSlot[] takenSlots = [.. trainedSlots, .. selectedSlots];
        slots.DestroyChildren();
        for (int i = 0; i < match.CurrentTrainingType.MaxPlayersAllowed; i++)
            slots.Add(takenSlots.ElementAtOrDefault(i) ?? new TrainingSlot());
    }

    void DrawScene(SKCanvas canvas, SKRect r)
    {
        // only the left part of the nets is visible, so that they are behind the player
        var nets = new SKRect(r.Left, r.Top, r.Right + 328, r.Top + 400);
        TrainingGround.DrawNets(canvas, nets);

        // dark on the left, where the texts are, and at the bottom behind the slots
        var textShade = Fill.Horizontal(
            Palette.Night.WithOpacity(.86f),
            Palette.Night.WithOpacity(.74f),
            Palette.Night.WithOpacity(.14f),
            Palette.Night.WithOpacity(0)
        );
        canvas.DrawBox(r, 0, textShade);
        var slotShade = Fill.Vertical(
            Palette.PanelLow.WithOpacity(0),
            Palette.PanelLow.WithOpacity(.85f),
            Palette.PanelLow
        );
        canvas.DrawBox(r with { Top = r.Top + GroundY - 30 }, 0, slotShade);

        const float PlayerHeight = 200;
        float playerX = r.Right - FigureOffset;
        TrainingPicture.DrawPlayer(canvas, playerX, r.Top + GroundY, PlayerHeight, exercise, appearance);
    }

    /// <summary>A skill, and its share of the training.</summary>
    sealed class Share : Node
    {
        readonly string skill;
        readonly int percent;
        readonly float radius;

        public Share(string skill, int percent, bool isSmall)
        {
            this.skill = skill;
            this.percent = percent;
            radius = isSmall ? 19 : 26;
            Height = isSmall ? 40 : 54;
        }

        protected override void Draw(SKCanvas canvas)
        {
            const float DegreesPerPercent = 3.6f;
            float x = radius + 1;
            float y = H / 2;
            var arcFill = Fill.Vertical(Palette.LimeLight, Palette.LimeDeep);
            canvas.DrawDisc(x, y, radius, Palette.Night.WithOpacity(.6f));
            canvas.DrawArc(x, y, radius, 0, DegreesPerPercent * percent, arcFill, radius * .2f);
            var percentStyle = TextStyles.Label.WithSize(radius * .66f).WithColor(Palette.Text) with { Spacing = 0 };
            canvas.DrawText($"{percent}%", x, y, percentStyle, .5f);

            float nameX = 2 * radius + 12;
            var (name, nameStyle) = Texts.Fit(skill, TextStyles.SmallName.WithSize(radius * .5f + 7), W - nameX);
            canvas.DrawText(name, nameX, y, nameStyle);
        }
    }
}

/// <summary>
/// A training slot. Shows the player who has taken it and the points that he has gained, or that the slot is free.
/// </summary>
sealed class TrainingSlot : Node
{
    const float PictureSize = 66;

    readonly bool isFree;
    readonly string gain;

    /// <param name="player">The player who has taken the slot. Null if it is free.</param>
    /// <param name="skillIndexIncrease">Null if the player hasn't trained yet.</param>
    public TrainingSlot(Player? player = null, int? skillIndexIncrease = null)
    {
        isFree = player == null;
        gain = skillIndexIncrease is { } increase ? $"+{Format.Number(increase)}" : "";
        Width = PictureSize + 2;
        Height = PictureSize + 8;
        if (player != null)
            Add(new PlayerPicture { Width = PictureSize, Height = PictureSize }).Show(player);
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (!isFree)
            return;
        const float Corner = PictureSize * .2f;
        var frame = SKRect.Create(0, 0, PictureSize, PictureSize);
        canvas.DrawBox(frame, Corner, Palette.Night.WithOpacity(.5f));
        canvas.DrawOutline(frame, Corner, Palette.Muted.WithOpacity(.6f));
        canvas.DrawIcon(Icon.Plus, frame.MidX, frame.MidY, 32, Palette.Muted);
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        if (gain != "")
            DrawGain(canvas);
    }

    /// <summary>Draws a badge with the points over the lower edge of the picture.</summary>
    void DrawGain(SKCanvas canvas)
    {
        var style = TextStyles.TinyLabel.WithColor(Palette.Ink) with { Spacing = 0 };
        const float CenterX = PictureSize / 2;
        float halfWidth = Math.Min(CenterX + 2, Texts.MeasureWidth(gain, style) / 2 + 8);
        var badge = new SKRect(CenterX - halfWidth, PictureSize - 14, CenterX + halfWidth, PictureSize + 8);
        canvas.DrawBox(badge, 9, Palette.Lime);
        canvas.DrawText(gain, CenterX, PictureSize - 3, style, .5f);
    }
}
