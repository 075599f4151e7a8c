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
        Children =
        [
            Page.Body(
                new Panel
                {
                    Grow = 1,
                    Gap = 0,
                    Padding = new Inset(Space.Small, Space.Medium, Space.Small, Space.Small),
                    Background = DrawWall,
                    Child = new Row
                    {
                        Grow = 1,
                        Align = Align.Stretch,
                        Children = gates,
                    },
                },
                talentPanel,
                Preferences
            ),
            Page.Footer(ScoutButton),
        ];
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
            var level = data.Talents.Find(level => level.Rarity == i + 1);
            gate.Active = level != null;
            if (level != null)
                gate.Show(level, JerseysOf(i + 1));
        }
        Preferences.Show(data.Scout);
        // while a recruit is waiting, no other can be scouted
        if (data.Scout.WaitingRecruits.Count > 0)
            return;
        // the selected rarity is kept after its last jersey has been used, so that the manager doesn't use a more
        // valuable jersey by mistake
        SelectRarity(
            Rarity > 0
                ? Rarity
                : data.Talents.Where(level => level.CanScout).Select(level => level.Rarity).DefaultIfEmpty(1).Max()
        );
    }

    HeldJerseys JerseysOf(int level) => data.Jerseys.Find(held => held.Rarity == level) ?? new();

    public void SelectRarity(int level)
    {
        Rarity = level;
        foreach (var (i, gate) in gates.Index())
            gate.IsSelected = i + 1 == level;
        talentPanel.Show(SelectedProspect, JerseysOf(level));
        ScoutButton.Text =
            $"Scout {(SelectedProspect.RarityName.StartsWith('E') ? "an" : "a")} {SelectedProspect.RarityName} player";
        ScoutButton.SetEnabled(SelectedProspect.CanScout, SelectedProspect.WhyNotScout);
    }

    /// <summary>
    /// Plays the animation before a recruit appears: a jersey flies to the young player at the gate, and the lights go
    /// out.
    /// </summary>
    public async Task AnimateCall()
    {
        const float Flying = .55f;
        const float Darkening = .35f;
        ScoutButton.Locked = true;
        var gate = gates[Rarity - 1];
        int level = Rarity;
        var place = gate.ScreenArea;
        var shirt = Screen!.TopLayer.Add(
            new DrawnNode((canvas, r) => Shirts.DrawScoutPoints(canvas, r.MidX, r.MidY, r.Width, level))
            {
                Width = 96,
                Height = 96,
                Anchor = new(0, 0),
                IgnoresInput = true,
            }
        );
        shirt.Offset = new(place.MidX - 48, place.Top + 10);
        shirt.ScaleTo(1.5f, Flying * .5f).Then(() => shirt.ScaleTo(1.2f, Flying * .5f));
        await shirt
            .MoveTo(new SKPoint(place.MidX - 48, place.Top + place.Height * .52f), Flying, Ease.InOut)
            .UntilEnded();
        shirt.Destroy();
        Sparks.BurstFrom(gate, Metal.OfRarity(level).Light, 40, 700, 22);
        var night = Screen.TopLayer.Add(new DrawnNode((canvas, r) => canvas.Box(r, 0, Palette.Night)) { Alpha = 0 });
        await night.FadeTo(1, Darkening, delay: .25f).UntilEnded();
        // the recruit's popup has opened by then and hides the fade-out
        night.FadeTo(0, Darkening, delay: Darkening).Then(night.Destroy);
        ScoutButton.Locked = false;
    }

    static void DrawWall(SKCanvas canvas, SKRect r)
    {
        canvas.Box(r, 0, Fill.Vertical(Rgb.Of(0x1A2C66), Rgb.Of(0x13214F), Palette.Night));
        for (float y = r.Top + 18; y < r.Bottom; y += 46)
        for (float x = r.Left - (y - r.Top) / 46 % 2 * 52; x < r.Right; x += 104)
            canvas.Outline(SKRect.Create(x, y, 102, 44), 4, SKColors.White.Opacity(.035f), 2);
        canvas.Box(
            r with
            {
                Top = r.Bottom - 76,
            },
            0,
            Fill.Vertical(Palette.Night.Opacity(0), Palette.Night.Opacity(.7f))
        );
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
    int level = 1;

    public TalentPanel()
    {
        picture = new((canvas, r) => Shirts.DrawScoutPoints(canvas, r.MidX, r.MidY, r.Height, level))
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

    public void Show(TalentProgress talent, HeldJerseys held)
    {
        level = talent.Rarity;
        picture.Invalidate();
        // the recruit's stars are written in words, because the star icons in this panel show his talent
        string stars =
            talent.MaxRecruitStars > 0
                ? $"comes with {talent.MinRecruitStars:0.#} to {Quantity.OfStars(talent.MaxRecruitStars)}"
                : "";
        age.Text = Format.Facts(talent.AgeText, stars);
        points.Text = $"{Format.Number(talent.TalentPoints)} of {Format.Number(talent.MaxTalentPoints)} talent points";
        starSteps.Show(talent.TalentPoints, [.. talent.PointsForStars]);
        jerseyBar.Value = (float)held.Points / Math.Max(1, held.PointsPerJersey);
        jerseyBar.Color = Metal.OfRarity(level).Light;
        nextJerseyLabel.Text = held.IsLocked
            ? held.WhyLocked
            : $"{Format.Number(held.Points)} of {Format.Number(held.PointsPerJersey)} for the next jersey";
        description.Text = level switch
        {
            1 => "He is a young player, and he could become a valuable part of your team!",
            2 =>
                "He is a young player, and will grow faster than most players. He can become a great asset to your team!",
            _ =>
                "He is one of the youngest players in Vantrel, and will grow very fast through training! He could become a legend one day.",
        };
    }
}
