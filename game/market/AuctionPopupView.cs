/*
 * Lays out the popup in which the manager bids on a player: a header with money and buttons, and
 * below it the auction's stage, bids and bid buttons. AuctionPopupController fills the header at
 * once, then loads the player's profile and lets its handler drive the controls in Auction.
 */
namespace Vantrel.Game;

/// <summary>A popup with an auction's stage and its last bids.</summary>
public sealed class AuctionPopupView : PopupView, ILoaded
{
    public readonly AuctionControls Auction = new();

    public readonly Purse Money = new(Currency.Money, plus: false);

    /// <summary>Opens the auction's own page, with everything about the player.</summary>
    public readonly IconButton DetailsButton = new(Icon.ArrowExpand) { Name = nameof(DetailsButton) };

    /// <summary>
    /// Built on first use and then kept, so that Build and the loading code work with the same
    /// instance. The header stays outside it and doesn't depend on the loaded data.
    /// </summary>
    public LoadedPart Part =>
        field ??= new(
            new Column
            {
                Children =
                [
                    Auction.Stage,
                    new Column
                    {
                        Gap = Space.Medium,
                        Padding = Space.Medium,
                        Children =
                        [
                            new Node { Height = 396, Child = Auction.Bids },
                            new Row
                            {
                                Gap = Space.Medium,
                                Children = [Auction.AutoBidButton, Auction.BidButton, Auction.RaiseButton],
                            },
                        ],
                    },
                ],
            }
        );

    /// <summary>
    /// BidButton follows AutoBidButton in the row, so it is next in line.
    /// </summary>
    protected override Node TabStartsAfter => Auction.AutoBidButton;

    /// <summary>
    /// The panel has no padding, so that the stage can fill its width; the header and the column
    /// under the stage bring their own.
    /// </summary>
    protected override Node Build() =>
        new Panel
        {
            Corner = Space.LargeCorner,
            Padding = 0,
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Padding = Space.Medium,
                    Children =
                    [
                        new Label("For sale", TextStyles.Title) { Grow = 1 },
                        Money,
                        DetailsButton,
                        CloseButton,
                    ],
                },
                Part,
            ],
        };
}
