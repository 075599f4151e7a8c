namespace Vantrel.Game;

/// <summary>
/// Shows a player's auction: whether the manager is winning, the time left, the last two bids, and the amount of the
/// next bid.
/// </summary>
public sealed class ClassicBidPanel : ClassicPanel
{
    readonly Label state = new("", TextStyles.Title) { Grow = 1, Shadow = true };
    readonly Label deadline = new("", TextStyles.SmallButton.In(Palette.Cream));
    readonly CountdownTimer timer = new(TextStyles.Score.In(Palette.Cream).FixedDigits) { Align = .5f, Width = 220 };
    readonly Node clock;
    readonly Column bids = new() { Gap = 4 };
    readonly PriceLine price = new();
    readonly Label interest = new("", TextStyles.Note.In(Palette.Cream.Opacity(.8f))) { Grow = 1 };
    readonly AssistantRemark advice = new("", Mood.Thinking) { Active = false };

    public ClassicBidPanel()
    {
        Padding = new Inset(Space.Medium, 12);
        Gap = Space.Small;
        clock = FlipPlate.Under(timer, 220, 66);
        Add(
            new Row
            {
                Gap = Space.Small,
                Children = [new Column { Grow = 1, Children = [state, deadline] }, clock, RefreshButton],
            }
        );
        Add(bids);
        Add(new Spacer());
        Add(price);
        Add(advice);
        Add(new Row { Children = [interest, ReportLink] });
    }

    public IconButton RefreshButton { get; } = new(Icon.Refresh, 56) { Name = nameof(RefreshButton) };

    /// <summary>Reports a suspicious sale.</summary>
    public Link ReportLink { get; } = new("Report this sale") { Name = nameof(ReportLink) };

    /// <summary>The assistant's opinion of the player. Hidden if empty.</summary>
    public string Advice
    {
        set
        {
            advice.Text = value;
            advice.Active = value != "";
        }
    }

    /// <param name="deadline">The time at which the auction ends, as text. Shown instead of the countdown while the end
    /// is still far off.</param>
    public void Show(PlayerAuction transfer, BidState bidState, long worth, string deadline)
    {
        bool hasBid = transfer.CurrentBid.Id > 0;
        bool isFar = transfer.TimeLeft >= AuctionStage.CountdownFrom;
        (state.Text, state.Style) = bidState switch
        {
            BidState.Leading => ("Winning", TextStyles.Title.In(Palette.Lime)),
            BidState.Outbid => ("You need to bid!", TextStyles.Title.In(Palette.Red.Lighter(.25f))),
            BidState.Selling => ("He has a buyer", TextStyles.Title.In(Palette.Lime)),
            BidState.AutoBidWaits => ("Vessi will bid later", TextStyles.Title.In(Palette.Gold)),
            _ => ("No bids yet", TextStyles.Title.In(Palette.Gold)),
        };
        this.deadline.Text = $"Ends {deadline}";
        this.deadline.Active = transfer.HasDeadline && isFar;
        clock.Active = transfer.HasDeadline && !isFar;
        RefreshButton.Active = transfer.HasDeadline && bidState != BidState.Leading;
        timer.TimeLeft = transfer.TimeLeft;
        bids.DestroyChildren();
        if (hasBid)
            bids.Add(CreateRow(transfer.CurrentBid, transfer.IsManagerLeading));
        if (transfer.PreviousBid.Id > 0)
            bids.Add(CreateRow(transfer.PreviousBid, isHighlighted: false)).Alpha = .65f;
        interest.Text = BidsPanel.DescribeInterest(transfer);
        price.Show(
            transfer.AskingPrice,
            hasBid ? transfer.CurrentBid.Amount : transfer.AskingPrice,
            worth,
            isFixed: !transfer.HasDeadline
        );
    }

    static ClassicRow CreateRow(Bid bid, bool isHighlighted) =>
        new(
            new ClubCrest(bid.Team.ClubLogoUrl, 46),
            new Column
            {
                Grow = 1,
                Children =
                [
                    new Label(bid.Team.Name, TextStyles.SmallName),
                    new Label(bid.Team.User.UserName, TextStyles.SmallNote.In(Palette.Cream.Opacity(.75f))),
                ],
            },
            new Amount(Currency.Money, Format.Number(bid.Amount), TextStyles.Figure)
        )
        {
            Height = 66,
            IsHighlighted = isHighlighted,
            IsEven = true,
        };
}
