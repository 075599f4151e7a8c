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
    readonly Label currentHome = new("", TextStyles.Note.WithColor(Palette.Text)) { Shadow = true };
    IReadOnlyList<Country> countries = [];

    /// <summary>The club's current region. Null if it isn't known.</summary>
    RegionData? currentRegion;

    public RegionChangeView()
        : base("Move the club")
    {
        var texts = new Column
        {
            Grow = 1,
            Children = [new Label("Your new home", TextStyles.Title) { Shadow = true }, currentHome],
        };
        var caption = new Row
        {
            Gap = Space.Medium,
            Align = Align.End,
            Children = [crest, texts],
        };
        landscape = new Panel
        {
            Height = 312,
            Padding = Space.Medium,
            Background = DrawLandscape,
            Children = [new Spacer(), caption],
        };
        Countries.Changed += _ => OnCountryChanged();
        Region.Changed += _ => UpdateMoveButton();
    }

    public Country Country => countries[Countries.SelectedIndex];

    /// <param name="selectedCountry">The index of the country that is selected at first.</param>
    /// <param name="home">The club's current region. Empty if it isn't known.</param>
    public void Show(IReadOnlyList<Country> countries, int selectedCountry, string crestUrl, string home)
    {
        this.countries = countries;
        crest.Source = crestUrl;
        currentHome.Text = home == "" ? "You can only move once" : $"Leaving {home}. You can only move once.";
        currentRegion = countries[selectedCountry].Regions.Find(region => region.Name == home);
        Countries.Show([.. countries.Select(country => country.Name)], selectedCountry);
        OnCountryChanged();
    }

    void OnCountryChanged()
    {
        int currentIndex = Country.Regions.FindIndex(region => region == currentRegion);
        Region.Options = [.. Country.Regions.Select(region => region.Name)];
        Region.SelectedIndex = Math.Max(0, currentIndex);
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
        MoveButton.SetEnabled(region != currentRegion, Refusals.ClubAlreadyThere);
    }

    void DrawLandscape(SKCanvas canvas, SKRect area)
    {
        if (countries.Count == 0)
            return;
        Landscape.Of(Country.Name).DrawView(canvas, area, HorizonY, 1.5f);
        var shadedArea = new SKRect(area.Left, area.Bottom - 190, area.Right, area.Bottom);
        canvas.DrawBox(shadedArea, 0, Fill.Vertical(Palette.Night.WithOpacity(0), Palette.Night.WithOpacity(.75f)));
    }

    protected override Node BuildContents() =>
        new Column { Gap = Space.Medium, Children = [landscape, Sheet.Scrollable(Countries), Region, MoveButton] };
}
