namespace Vantrel.Game;

/// <summary>The first form: the club that is being founded stands above the choices and changes with them.</summary>
public sealed class CreateClubScreen : KeyScreen
{
    const float Tile = 136;
    const int ShortestName = 3, LongestName = 24;

    static readonly Kit[] kits =
    [
        new(JerseyPattern.Stripes, new(0xFFC8202F), SKColors.White), new(JerseyPattern.SidePanels, new(0xFF14713C), new(0xFFFFD84A)), Sample.Hawks.Kit,
        new(JerseyPattern.Rays, new(0xFFF5C21B), new(0xFF14713C)), new(JerseyPattern.Diamonds, new(0xFF12326E), new(0xFF4FD2FF)),
        new(JerseyPattern.Checks, new(0xFF6D3BEB), SKColors.White), new(JerseyPattern.Sash, new(0xFF0E8C96), SKColors.White), new(JerseyPattern.Hoops, new(0xFF2B2F45), new(0xFFFFC845)),
        new(JerseyPattern.Halves, new(0xFFC8202F), new(0xFF12326E)), new(JerseyPattern.Quarters, new(0xFF0F5FA8), new(0xFFBFE9FF)), new(JerseyPattern.Yoke, new(0xFFE8681A), SKColors.White),
        new(JerseyPattern.ChestBand, new(0xFF8C1D5F), new(0xFFFFD0E4)), new(JerseyPattern.Pinstripes, new(0xFF14713C), new(0xFFF6F3DC)),
        new(JerseyPattern.DoubleSash, new(0xFF2457E6), new(0xFFFFD24A)), new(JerseyPattern.Fade, new(0xFF6433D0), new(0xFFFF8F5A)), new(JerseyPattern.Plain, new(0xFFF4F6FF), new(0xFFC8202F)),
    ];

    public readonly Field Manager = new("Manager", Icon.Account) { Text = "Niamh Brennan", Valid = true, Limit = LongestName };
    public readonly Field ClubName = new("Club name", Icon.ShieldHalfFull) { Text = "Harbour Hawks", Valid = true, Limit = LongestName };
    public readonly ChoiceField Country = new("Country", Icon.Earth, "Ireland") { Flag = "Ireland", Grow = 1 }, Region = new("Region", Icon.MapMarker, "Munster") { Grow = 1 };
    public readonly Choices Crests = new(Crest.Count, Tile, (canvas, i, r) => Crest.Draw(canvas, r.MidX, r.MidY, 106, i)) { ToEdges = true };
    public readonly Choices Jerseys = new(kits.Length, Tile, (canvas, i, r) => kits[i].Draw(canvas, r.MidX, r.MidY, 112)) { ToEdges = true };
    public readonly Button FoundButton = new("Found the club") { Icon = Icon.Flag, Height = Space.MainButton, Grow = 1 };

    readonly CrestView crest = new(0, 186);
    readonly JerseyView jersey = new(kits[2], 200, "1");
    readonly Label name = new("Harbour Hawks", Letter.Score with { Capitals = true }) { Shadow = true };

    protected override Node Build()
    {
        Jerseys.Choose(2);
        Crests.Changed += number => Swap(crest, () => crest.Crest = number);
        Jerseys.Changed += number => Swap(jersey, () => jersey.Kit = kits[number]);
        Manager.Changed = text => Check(Manager, text);
        ClubName.Changed = text =>
        {
            Check(ClubName, text);
            name.Text = text.Trim() == "" ? "Your club" : text.Trim();
        };
        FoundButton.Pressed = () => Open("dashboard");
        return Page.Of(
            Bar("Found your club", "You can change all of this later"),
            Page.Foot(FoundButton),
            Preview(),
            Manager,
            ClubName,
            new Row { Gap = Space.Medium, Children = [Country, Region] },
            new Column
            {
                Grow = 1,
                Children = [new Heading("Crest", $"{Crest.Count} to choose from"), Crests, new Heading("Jersey", $"{kits.Length} to choose from"), Jerseys],
            });
    }

    void Check(Field field, string text)
    {
        field.Error = text.Trim().Length >= ShortestName ? "" : $"At least {ShortestName} letters";
        field.Valid = field.Error == "";
        FoundButton.Enabled = Manager.Valid && ClubName.Valid;
    }

    /// <summary>What has been chosen jumps into the picture.</summary>
    static void Swap(Node part, Action change)
    {
        change();
        part.Scale = .8f;
        part.ScaleTo(1, .3f, Ease.Back);
    }

    GroundPanel Preview() => new()
    {
        Height = 322,
        View = .36f,
        Padding = Space.Medium,
        Along = .5f,
        Cross = Cross.Center,
        Gap = 2,
        Children = [new Row { Gap = Space.Large, Children = [crest, jersey] }, name, new Label("Munster, Ireland · Division 8", Letter.Note.In(Palette.Text))],
    };
}
