namespace Vantrel.Game;

/// <summary>Scouting with jerseys: each is of one of three rarities, and brings a young player of the same rarity.</summary>
public sealed class ScoutJerseysView : Column
{
    public readonly Button ScoutButton = new("") { Icon = Icon.Binoculars, Grow = 1, Height = Space.MainButton };

    /// <summary>Shows what kind of player the scout looks for. Pressing it opens the preferences.</summary>
    public readonly PreferencesLine Preferences = new() { Name = nameof(Preferences) };

    readonly ScoutGate[] gates = [new(), new(), new()];
    readonly TalentPanel talent = new();
    ScoutPageData data = new();

    public ScoutJerseysView()
    {
        foreach (var (i, gate) in gates.Index()) gate.Pressed = () =>
        {
            Choose(i + 1);
            Looked?.Invoke(Level);
        };
        Children =
        [
            Page.Body(
                new Panel
                {
                    Grow = 1,
                    Gap = 0,
                    Padding = new Inset(Space.Small, Space.Medium, Space.Small, Space.Small),
                    Scene = DrawWall,
                    Child = new Row { Grow = 1, Cross = Cross.Stretch, Children = gates },
                },
                talent,
                Preferences),
            Page.Foot(ScoutButton),
        ];
    }

    /// <summary>The gates with the jerseys, at which the assistant points when she explains the page.</summary>
    public Node Gates => gates[0].Parent!;

    /// <summary>The panel with what the manager has collected for the selected rarity.</summary>
    public Node Talent => talent;

    /// <summary>The selected rarity: common (1), rare (2) or epic (3). 0 before the page has been loaded.</summary>
    public int Chosen { get; private set; }

    /// <summary>Called when the manager selects a rarity.</summary>
    public Action<ScoutPlayersData>? Looked { get; set; }

    /// <summary>The scouting data for the selected rarity.</summary>
    public ScoutPlayersData Level => data.ScoutPlayersData.Find(level => level.Level == Chosen) ?? new();

    public void Show(ScoutPageData data)
    {
        this.data = data;
        foreach (var (i, gate) in gates.Index())
        {
            var level = data.ScoutPlayersData.Find(level => level.Level == i + 1);
            gate.Active = level != null;
            if (level != null) gate.Show(level, ShirtsOf(i + 1));
        }
        Preferences.Show(data.YouthScoutData);
        // while a recruit is waiting, no other can be scouted
        if (data.YouthScoutData.WaitingRecruitedPlayers.Count > 0) return;
        // the selection is kept after the last jersey has been used, so that the manager doesn't use a more valuable one by mistake
        Choose(Chosen > 0 ? Chosen : data.ScoutPlayersData.Where(level => level.CanScout).Select(level => level.Level).DefaultIfEmpty(1).Max());
    }

    JerseyData ShirtsOf(int level) => data.JerseysData.Find(shirts => shirts.JerseyLevel == level) ?? new();

    public void Choose(int level)
    {
        Chosen = level;
        foreach (var (i, gate) in gates.Index()) gate.Chosen = i + 1 == level;
        talent.Show(Level, ShirtsOf(level));
        ScoutButton.Text = $"Scout {(Level.ScoutLevelName.StartsWith('E') ? "an" : "a")} {Level.ScoutLevelName} player";
        ScoutButton.Offer(Level.CanScout, Level.ReasonForUnableToScout);
    }

    /// <summary>Plays the animation before a recruit appears: a jersey flies to the young player at the gate, and the lights go out.</summary>
    public async Task Call()
    {
        const float Flying = .55f, Darkening = .35f;
        ScoutButton.Locked = true;
        var gate = gates[Chosen - 1];
        var (level, place) = (Chosen, gate.OnScreen);
        var shirt = Screen!.Above.Add(
            new Drawn((canvas, r) => Jersey.Scout(canvas, r.MidX, r.MidY, r.Width, level)) { Width = 96, Height = 96, Anchor = new(0, 0), Untouchable = true });
        shirt.Offset = new(place.MidX - 48, place.Top + 10);
        shirt.ScaleTo(1.5f, Flying * .5f).Then(() => shirt.ScaleTo(1.2f, Flying * .5f));
        await shirt.MoveTo(new SKPoint(place.MidX - 48, place.Top + place.Height * .52f), Flying, Ease.InOut).Ended();
        shirt.Destroy();
        Sparks.From(gate, Metal.OfRarity(level).Light, 40, 700, 22);
        var night = Screen.Above.Add(new Drawn((canvas, r) => canvas.Box(r, 0, Palette.Night)) { Alpha = 0 });
        await night.FadeTo(1, Darkening, delay: .25f).Ended();
        // by then, the recruit's popup lies above this
        night.FadeTo(0, Darkening, delay: Darkening).Then(night.Destroy);
        ScoutButton.Locked = false;
    }

    /// <summary>Draws the wall under the stand, in which the gates are.</summary>
    static void DrawWall(SKCanvas canvas, SKRect r)
    {
        canvas.Box(r, 0, Fill.Down(Hue.Of(0x1A2C66), Hue.Of(0x13214F), Palette.Night));
        for (float y = r.Top + 18; y < r.Bottom; y += 46)
            for (float x = r.Left - (y - r.Top) / 46 % 2 * 52; x < r.Right; x += 104)
                canvas.Outline(SKRect.Create(x, y, 102, 44), 4, SKColors.White.Faint(.035f), 2);
        canvas.Box(r with { Top = r.Bottom - 76 }, 0, Fill.Down(Palette.Night.Faint(0), Palette.Night.Faint(.7f)));
    }
}

/// <summary>Shows the talent and age of a recruit of the selected rarity, and the progress towards the next jersey.</summary>
sealed class TalentPanel : Panel
{
    readonly Label age = new("", Letter.Name), points = new("", Letter.Note), next = new("", Letter.Note);
    readonly Paragraph promise = new("", Letter.Note) { Lines = 2 };
    readonly StarSteps steps = new(Palette.Gold);
    readonly Bar shirt = new(0, Palette.Cyan) { Grow = 1, Height = 14 };
    readonly Drawn picture;
    int level = 1;

    public TalentPanel()
    {
        picture = new((canvas, r) => Jersey.Scout(canvas, r.MidX, r.MidY, r.Height, level)) { Width = 44, Height = 44 };
        (Gap, Padding) = (Space.Small, new Inset(Space.Medium + 4, Space.Medium));
        Children =
        [
            new Row { Children = [new Label("His talent", Letter.Name) { Grow = 1 }, points] },
            steps,
            new Row { Gap = Space.Small, Children = [picture, shirt, next] },
            age, promise,
        ];
    }

    public void Show(ScoutPlayersData talent, JerseyData shirts)
    {
        level = talent.Level;
        picture.Invalidate();
        // said in words, as the stars in the panel are steps of talent rather than the stars that the recruit will have
        string stars = talent.MostStars > 0 ? $"comes with {talent.LeastStars:0.#} to {Quantity.OfStars(talent.MostStars)}" : "";
        (age.Text, points.Text) =
            (Format.Facts(talent.AgeToBeDisplayed, stars), $"{Format.Number(talent.ScoutPoints)} of {Format.Number(talent.MaxScoutPoints)} talent points");
        steps.Show(talent.ScoutPoints, [.. talent.PointsToBeShownOverStarsAsTooltip]);
        (shirt.Value, shirt.Color) = ((float)shirts.JerseysPoints / Math.Max(1, shirts.JerseysMaxPoints), Metal.OfRarity(level).Light);
        next.Text = shirts.ShowLock ? shirts.LockJerseyText
            : $"{Format.Number(shirts.JerseysPoints)} of {Format.Number(shirts.JerseysMaxPoints)} for the next jersey";
        promise.Text = level switch
        {
            1 => "He is a young player, he could become a valuable part of your team!",
            2 => "He is a young player, and will grow faster than most players. He can become a great asset for your team!",
            _ => "He is one of the youngest players in Vantrel, and will grow very fast through Training! He could become a monster one day",
        };
    }
}
