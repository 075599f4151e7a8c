namespace Vantrel.Game;

/// <summary>
/// Lets the manager choose a new country and region for the club, and shows the landscape there. A club can move only
/// once.
/// </summary>
public sealed class RegionChangeView : LoadedPopup
{
    const float HorizonY = 212;
    const float CrestSize = 118;

    public readonly CountryPicker Countries = new() { Name = nameof(Countries) };
    public readonly DropdownField Region = new("Region", Icon.MapMarker);
    public readonly Button MoveButton = new("") { Icon = Icon.TruckFast, Height = Space.MainButton };

    readonly Panel landscape;
    readonly ClubCrest crest = new("", CrestSize);
    readonly Label currentHome = new("", TextStyles.Note.In(Palette.Text)) { Shadow = true };
    IReadOnlyList<Country> offered = [];

    /// <summary>The club's current region. Null if it isn't known.</summary>
    RegionData? current;

    public RegionChangeView()
        : base("Move the club")
    {
        landscape = new Panel
        {
            Height = 312,
            Padding = Space.Medium,
            Background = DrawLandscape,
            Children =
            [
                new Spacer(),
                new Row
                {
                    Gap = Space.Medium,
                    Align = Align.End,
                    Children =
                    [
                        crest,
                        new Column
                        {
                            Grow = 1,
                            Children = [new Label("Your new home", TextStyles.Title) { Shadow = true }, currentHome],
                        },
                    ],
                },
            ],
        };
        Countries.Changed += _ => OnCountryChanged();
        Region.Changed += _ => UpdateMoveButton();
    }

    public Country Country => offered[Countries.SelectedIndex];

    /// <param name="home">The club's current region. Empty if it isn't known.</param>
    public void Show(IReadOnlyList<Country> countries, int chosen, string crestUrl, string home)
    {
        offered = countries;
        crest.Source = crestUrl;
        currentHome.Text = home == "" ? "You can only move once" : $"Leaving {home}. You can only move once.";
        current = countries[chosen].Regions.Find(known => known.Name == home);
        Countries.Show([.. countries.Select(country => country.Name)], chosen);
        OnCountryChanged();
    }

    void OnCountryChanged()
    {
        Region.Options = [.. Country.Regions.Select(known => known.Name)];
        Region.SelectedIndex = Math.Max(0, Country.Regions.FindIndex(known => known == current));
        landscape.Invalidate();
        UpdateMoveButton();
    }

    /// <summary>
    /// Updates the button. It is disabled for the club's current region, so that the manager doesn't waste their only
    /// move.
    /// </summary>
    void UpdateMoveButton()
    {
        var region = Country.Regions[Region.SelectedIndex];
        MoveButton.Text = $"Move to {region.Name}";
        MoveButton.SetEnabled(region != current, Refusals.ClubAlreadyThere);
    }

    void DrawLandscape(SKCanvas canvas, SKRect r)
    {
        if (offered.Count == 0)
            return;
        Landscape.Of(Country.Name).DrawView(canvas, r, HorizonY, 1.5f);
        canvas.Box(
            r with
            {
                Top = r.Bottom - 190,
            },
            0,
            Fill.Vertical(Palette.Night.Opacity(0), Palette.Night.Opacity(.75f))
        );
    }

    protected override Node BuildContents() =>
        new Column { Gap = Space.Medium, Children = [landscape, Sheet.Scrollable(Countries), Region, MoveButton] };
}
