namespace Vantrel.Game;

/// <summary>
/// Lets the manager choose a new home for a player: a country and, if it has several regions, one of them.
/// </summary>
public sealed class PlayerRegionView : PopupView
{
    public readonly DropdownField Region = new("Region", Icon.MapMarker) { Active = false };
    public readonly Button MoveButton = new("") { Name = nameof(MoveButton), Grow = 1 };

    readonly PlayerPicture picture = new() { Width = 110, Height = 122 };
    readonly Label name = new("", TextStyles.Title);
    readonly Label currentHome = new("", TextStyles.Note);
    IReadOnlyList<Country> countries = [];
    int price;

    public override bool ReturnsWithPage => true;

    /// <summary>
    /// Whether the button leads to the shop, because the manager doesn't have enough Glintcoins for the move.
    /// </summary>
    public bool OffersGlintcoins
    {
        get;
        set
        {
            field = value;
            if (value)
            {
                MoveButton.Text = "Buy Glintcoins";
                MoveButton.Icon = Icon.HandCoin;
                MoveButton.Cost = null;
            }
            else
            {
                MoveButton.Text = "Move";
                MoveButton.Icon = Icon.AirplaneTakeoff;
                MoveButton.Cost = (Currency.Glintcoins, $"{price}");
            }
        }
    }

    public CountryPicker Countries { get; } = new() { Name = nameof(Countries) };

    public Country SelectedCountry => countries[Countries.SelectedIndex];

    public RegionData SelectedRegion => SelectedCountry.Regions[Math.Max(0, Region.SelectedIndex)];

    protected override Node Build()
    {
        var description = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Children = [name, currentHome],
        };
        var contents = new Column
        {
            Gap = Space.Medium,
            Children =
            [
                new Row { Gap = Space.Medium, Children = [picture, description] },
                new ScrollView { Height = 572, Child = Countries },
                Region,
            ],
        };
        var cancelButton = new Button("Cancel", ButtonKind.Secondary) { Width = 190, Pressed = ClosePopup };
        return new Dialog(contents, cancelButton, MoveButton);
    }

    public void Show(Player player, PlayerRegionChangeData offer)
    {
        picture.Show(player);
        name.Text = player.GetDisplayName();
        currentHome.Text = $"{player.Region} · {player.Country}. He can only move once.";
        price = offer.GlintcoinsRequired;
        OffersGlintcoins = false;

        countries = offer.Countries;
        int currentCountry = offer.Countries.FindIndex(country => country.Name == player.Country);
        Countries.Show([.. countries.Select(country => country.Name)], Math.Max(0, currentCountry));
        int currentRegion = SelectedCountry.Regions.FindIndex(region => region.Id == player.RegionId);
        ShowRegions(Math.Max(0, currentRegion));
    }

    /// <summary>
    /// Makes the button offer the move again instead of the shop, because the manager may have bought Glintcoins there.
    /// </summary>
    protected override void OnShown()
    {
        base.OnShown();
        OffersGlintcoins = false;
    }

    /// <summary>Shows the regions of the selected country, unless there is only one.</summary>
    public void ShowRegions(int selectedIndex)
    {
        Region.Options = [.. SelectedCountry.Regions.Select(region => region.Name)];
        Region.SelectedIndex = selectedIndex;
        Region.Active = SelectedCountry.Regions.Count > 1;
    }
}
