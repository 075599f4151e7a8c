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
            }
            else
            {
                MoveButton.Text = "Move";
                MoveButton.Icon = Icon.AirplaneTakeoff;
            }
            MoveButton.Cost = value ? null : (Currency.Glintcoins, $"{price}");
        }
    }

    public CountryPicker Countries { get; } = new() { Name = nameof(Countries) };

    protected override Node Build() =>
        new Dialog(
            new Column
            {
                Gap = Space.Medium,
                Children =
                [
                    new Row
                    {
                        Gap = Space.Medium,
                        Children =
                        [
                            picture,
                            new Column
                            {
                                Grow = 1,
                                Gap = Space.Tiny,
                                Children = [name, currentHome],
                            },
                        ],
                    },
                    new ScrollView { Height = 572, Child = Countries },
                    Region,
                ],
            },
            new Button("Cancel", ButtonKind.Secondary) { Width = 190, Pressed = ClosePopup },
            MoveButton
        );

    public void Show(Player player, IReadOnlyList<string> names, int chosen, int glintcoins)
    {
        picture.Show(player);
        name.Text = player.GetDisplayName();
        currentHome.Text = $"{player.Region} · {player.Country}. He can only move once.";
        price = glintcoins;
        OffersGlintcoins = false;
        Countries.Show(names, chosen);
    }

    /// <summary>
    /// Makes the button offer the move again instead of the shop, because the manager may have bought Glintcoins there.
    /// </summary>
    protected override void OnShown()
    {
        base.OnShown();
        OffersGlintcoins = false;
    }

    /// <summary>Shows the regions of the chosen country, unless there is only one.</summary>
    public void ShowRegions(IReadOnlyList<string> names, int chosen)
    {
        Region.Options = names;
        Region.SelectedIndex = chosen;
        Region.Active = names.Count > 1;
    }
}
