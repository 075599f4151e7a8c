namespace Vantrel.Game;

/// <summary>
/// Scouting with jerseys. There are three rarities of jersey, and each finds a young player of the same rarity.
/// </summary>
public sealed class ScoutJerseysView : Column
{
    public readonly Button ScoutButton = new("")
    {
        Icon = Icon.Binoculars,
        Grow = 1,
        Height = Space.MainButton,
    };

    public readonly PreferencesRow Preferences = new() { Name = nameof(Preferences) };

    readonly ScoutGate[] gates = [new(), new(), new()];
    readonly TalentPanel talentPanel = new();
    ScoutJerseysData data = new();

    public ScoutJerseysView()
    {
        foreach (var (i, gate) in gates.Index())
            gate.Pressed = () =>
            {
                SelectRarity(i + 1);
                RaritySelected?.Invoke(SelectedProspect);
            };
        var gateRow = new Row
        {
            Grow = 1,
            Align = Align.Stretch,
            Children = gates,
        };
        var wall = new Panel
        {
            Grow = 1,
            Gap = 0,
            Padding = new Inset(Space.Small, Space.Medium, Space.Small, Space.Small),
            Background = DrawWall,
            Child = gateRow,
        };
        Children = [Page.Body(wall, talentPanel, Preferences), Page.Footer(ScoutButton)];
    }

    /// <summary>The gates with the jerseys. The assistant points at them when she explains the page.</summary>
    public Node Gates => gates[0].Parent!;

    /// <summary>
    /// The panel about the next recruit of the selected rarity, with the progress towards the next jersey.
    /// </summary>
    public Node Talent => talentPanel;

    /// <summary>The selected rarity: common (1), rare (2) or epic (3). 0 before the page has been loaded.</summary>
    public int Rarity { get; private set; }

    public Action<TalentProgress>? RaritySelected { get; set; }

    /// <summary>The scouting data for the selected rarity.</summary>
    public TalentProgress SelectedProspect => data.Talents.Find(level => level.Rarity == Rarity) ?? new();

    public void Show(ScoutJerseysData data)
    {
        this.data = data;
        foreach (var (i, gate) in gates.Index())
        {
            int rarity = i + 1;
            var talent = data.Talents.Find(talent => talent.Rarity == rarity);
            gate.Active = talent != null;
            if (talent != null)
                gate.Show(talent, JerseysOf(rarity));
        }
        Preferences.Show(data.Scout);
        // while a recruit is waiting, no other can be scouted
        if (data.Scout.WaitingRecruits.Count > 0)
            return;
        // the selected rarity is kept after its last jersey has been used, so that the manager doesn't use a more
        // valuable jersey by mistake
        SelectRarity(Rarity > 0 ? Rarity : FindHighestRarity());
    }

    /// <summary>Returns the highest rarity for which the manager has a jersey, or common if there is none.</summary>
    int FindHighestRarity()
    {
        var usable = data.Talents.Where(talent => talent.CanScout);
        return usable.Select(talent => talent.Rarity).DefaultIfEmpty(1).Max();
    }

    HeldJerseys JerseysOf(int rarity) => data.Jerseys.Find(held => held.Rarity == rarity) ?? new();

    public void SelectRarity(int rarity)
    {
        Rarity = rarity;
        foreach (var (i, gate) in gates.Index())
            gate.IsSelected = i + 1 == rarity;
        var prospect = SelectedProspect;
        talentPanel.Show(prospect, JerseysOf(rarity));
        string article = prospect.RarityName.StartsWith('E') ? "an" : "a";
        ScoutButton.Text = $"Scout {article} {prospect.RarityName} player";
        ScoutButton.SetEnabled(prospect.CanScout, prospect.WhyNotScout);
    }

    /// <summary>
    /// Plays the animation before a recruit appears: a jersey flies to the young player at the gate, and the lights go
    /// out.
    /// </summary>
    public async Task AnimateCall()
    {
        const float DarkeningSeconds = .35f;
        ScoutButton.Locked = true;
        await AnimateJersey(gates[Rarity - 1], Rarity);
        var night = Screen!.TopLayer.Add(
            new DrawnNode((canvas, r) => canvas.DrawBox(r, 0, Palette.Night)) { Alpha = 0 }
        );
        await night.FadeTo(1, DarkeningSeconds, delay: .25f).Then(Lighten).UntilEnded();
        ScoutButton.Locked = false;

        // the recruit's popup has opened by then and hides the fade-out. Called by the tween, so that the screen doesn't
        // stay dark if the manager leaves the page
        void Lighten() => night.FadeTo(0, DarkeningSeconds, delay: DarkeningSeconds).Then(night.Destroy);
    }

    async Task AnimateJersey(ScoutGate gate, int rarity)
    {
        const float FlightSeconds = .55f;
        const float Size = 96;
        var jersey = Screen!.TopLayer.Add(
            new DrawnNode((canvas, r) => Shirts.DrawScoutPoints(canvas, r.MidX, r.MidY, r.Width, rarity))
            {
                Width = Size,
                Height = Size,
                Anchor = new(0, 0),
                IgnoresInput = true,
            }
        );
        // the jersey flies down from the top of the gate to the player's chest, and is largest on the way
        var gateArea = gate.ScreenArea;
        float x = gateArea.MidX - Size / 2;
        float chestY = gateArea.Top + gateArea.Height * .52f;
        jersey.Offset = new(x, gateArea.Top + 10);
        jersey.ScaleTo(1.5f, FlightSeconds / 2).Then(() => jersey.ScaleTo(1.2f, FlightSeconds / 2));
        await jersey.MoveTo(new SKPoint(x, chestY), FlightSeconds, Ease.InOut).Then(jersey.Destroy).UntilEnded();
        Sparks.BurstFrom(gate, Metal.OfRarity(rarity).Light, count: 40, speed: 700, size: 22);
    }

    static void DrawWall(SKCanvas canvas, SKRect r)
    {
        canvas.DrawBox(r, 0, Fill.Vertical(Rgb.Of(0x1A2C66), Rgb.Of(0x13214F), Palette.Night));
        DrawBricks(canvas, r);
        var shade = Fill.Vertical(Palette.Night.WithOpacity(0), Palette.Night.WithOpacity(.7f));
        canvas.DrawBox(r with { Top = r.Bottom - 76 }, 0, shade);
    }

    static void DrawBricks(SKCanvas canvas, SKRect r)
    {
        const float RowHeight = 46;
        const float BrickWidth = 104;
        const float JointWidth = 2;
        for (float y = r.Top + 18; y < r.Bottom; y += RowHeight)
        {
            // every other row is shifted by half a brick
            float shift = (y - r.Top) / RowHeight % 2 * BrickWidth / 2;
            for (float x = r.Left - shift; x < r.Right; x += BrickWidth)
            {
                var brick = SKRect.Create(x, y, BrickWidth - JointWidth, RowHeight - JointWidth);
                canvas.DrawOutline(brick, 4, SKColors.White.WithOpacity(.035f), JointWidth);
            }
        }
    }
}

/// <summary>
/// Shows the talent and age of a recruit of the selected rarity, and the progress towards the next jersey.
/// </summary>
sealed class TalentPanel : Panel
{
    readonly Label age = new("", TextStyles.Name);
    readonly Label points = new("", TextStyles.Note);
    readonly Label nextJerseyLabel = new("", TextStyles.Note);
    readonly Paragraph description = new("", TextStyles.Note) { MaxLines = 2 };
    readonly StarProgressBar starSteps = new(Palette.Gold);
    readonly Bar jerseyBar = new(0, Palette.Cyan) { Grow = 1, Height = 14 };
    readonly DrawnNode picture;
    int rarity = 1;

    public TalentPanel()
    {
        picture = new((canvas, r) => Shirts.DrawScoutPoints(canvas, r.MidX, r.MidY, r.Height, rarity))
        {
            Width = 44,
            Height = 44,
        };
        Gap = Space.Small;
        Padding = new Inset(Space.Medium + 4, Space.Medium);
        Children =
        [
            new Row { Children = [new Label("His talent", TextStyles.Name) { Grow = 1 }, points] },
            starSteps,
            new Row { Gap = Space.Small, Children = [picture, jerseyBar, nextJerseyLabel] },
            age,
            description,
        ];
    }

    public void Show(TalentProgress talent, HeldJerseys jerseys)
    {
        rarity = talent.Rarity;
        picture.Invalidate();
        // the recruit's stars are written in words, because the star icons in this panel show his talent
        string stars =
            talent.MaxRecruitStars > 0
                ? $"comes with {talent.MinRecruitStars:0.#} to {Quantity.OfStars(talent.MaxRecruitStars)}"
                : "";
        age.Text = Format.Facts(talent.AgeText, stars);
        description.Text = DescribeRecruit(rarity);
        points.Text = $"{Format.Number(talent.TalentPoints)} of {Format.Number(talent.MaxTalentPoints)} talent points";
        starSteps.Show(talent.TalentPoints, [.. talent.PointsForStars]);
        ShowNextJersey(jerseys);
    }

    void ShowNextJersey(HeldJerseys jerseys)
    {
        jerseyBar.Value = (float)jerseys.Points / Math.Max(1, jerseys.PointsPerJersey);
        jerseyBar.Color = Metal.OfRarity(rarity).Light;
        nextJerseyLabel.Text = jerseys.IsLocked
            ? jerseys.WhyLocked
            : $"{Format.Number(jerseys.Points)} of {Format.Number(jerseys.PointsPerJersey)} for the next jersey";
    }

    /// <param name="rarity">Common (1), rare (2) or epic (3).</param>
    static string DescribeRecruit(int rarity) =>
        rarity switch
        {
            1 => "He is a young player, and he could become a valuable part of your team!",
            2 =>
                "He is a young player, and will grow faster than most players. He can become a great asset to your team!",
            _ =>
                "He is one of the youngest players in Vantrel, and will grow very fast through training! He could become a legend one day.",
        };
}
