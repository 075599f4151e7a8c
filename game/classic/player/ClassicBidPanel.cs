/*
 * Turns a PlayerAuction and the manager's BidState into a heading, a deadline or countdown, up to
 * two bid rows and a price line. The constructor fixes the layout, and each call of Show updates
 * the labels, switches parts on or off and rebuilds the bid rows from scratch. A bid counts as
 * present only if its Id is above 0, and an auction without a deadline is shown as a sale at a
 * fixed price. The advice is set separately through its property and is not touched by Show.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows a player's auction: whether the manager is winning, the time left, the last two bids, and the amount of the
/// next bid.
/// </summary>
public sealed class ClassicBidPanel : ClassicPanel
{
    readonly Label state = new("", TextStyles.Title) { Grow = 1, Shadow = true };
    readonly Label deadline = new("", TextStyles.SmallButton.WithColor(Palette.Cream));
    readonly CountdownTimer timer = new(TextStyles.Score.WithColor(Palette.Cream).FixedDigits)
    {
        Align = .5f,
        Width = 220,
    };
    /// <summary>
    /// The plate around the timer. It is switched on and off as a whole, so that the plate
    /// disappears together with the digits.
    /// </summary>
    readonly Node clock;
    readonly Column bids = new() { Gap = 4 };
    readonly PriceLine price = new();
    readonly Label interest = new("", TextStyles.Note.WithColor(Palette.Cream.WithOpacity(.8f))) { Grow = 1 };
    readonly AssistantRemark advice = new("", Mood.Thinking) { Active = false };

    public ClassicBidPanel()
    {
        Padding = new Inset(Space.Medium, 12);
        Gap = Space.Small;
        clock = FlipPlate.CreateBehind(timer, 220, 66);
        var stateAndDeadline = new Column { Grow = 1, Children = [state, deadline] };
        Add(new Row { Gap = Space.Small, Children = [stateAndDeadline, clock, RefreshButton] });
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
            // An empty text deactivates the remark, which is also its state before any advice is
            // set.
            advice.Active = value != "";
        }
    }

    /// <param name="deadline">The time at which the auction ends, as text. Shown instead of the countdown while the end
    /// is still far off.</param>
    public void Show(PlayerAuction transfer, BidState bidState, long worth, string deadline)
    {
        (state.Text, var stateColor) = GetStateStyle(bidState);
        state.Style = TextStyles.Title.WithColor(stateColor);
        ShowDeadline(transfer, deadline);
        ShowBids(transfer);
        // Offered only while a deadline exists and someone other than the manager may be ahead, so
        // it disappears when the state is Leading.
        RefreshButton.Active = transfer.HasDeadline && bidState != BidState.Leading;
        interest.Text = BidsPanel.DescribeInterest(transfer);
        bool hasBid = transfer.CurrentBid.Id > 0;
        // Without a bid the asking price stands in as the current price. With an asking price of
        // 500, no bid gives 500 and a bid of 650 gives 650.
        long currentPrice = hasBid ? transfer.CurrentBid.Amount : transfer.AskingPrice;
        price.Show(transfer.AskingPrice, currentPrice, worth, isFixed: !transfer.HasDeadline);
    }

    void ShowDeadline(PlayerAuction transfer, string deadlineText)
    {
        // The comparison is strict: with exactly CountdownFrom left, the deadline is still shown
        // as text. The choice is made only when Show runs, not as the timer counts down.
        bool showsCountdown = transfer.TimeLeft < AuctionStage.CountdownFrom;
        deadline.Text = $"Ends {deadlineText}";
        // At most one of the two is active, and without a deadline both are hidden.
        deadline.Active = transfer.HasDeadline && !showsCountdown;
        clock.Active = transfer.HasDeadline && showsCountdown;
        timer.TimeLeft = transfer.TimeLeft;
    }

    /// <summary>
    /// States without a case of their own are shown as having no bids yet.
    /// </summary>
    static (string Text, SKColor Color) GetStateStyle(BidState state) =>
        state switch
        {
            BidState.Leading => ("Winning", Palette.Lime),
            BidState.Outbid => ("You need to bid!", Palette.Red.Lighten(.25f)),
            BidState.Selling => ("He has a buyer", Palette.Lime),
            BidState.AutoBidWaits => ("Vessi will bid later", Palette.Gold),
            _ => ("No bids yet", Palette.Gold),
        };

    /// <summary>Shows the last two bids, if there are any.</summary>
    void ShowBids(PlayerAuction transfer)
    {
        // The rows are created anew on each call, so without this step the old bids would remain
        // above the new ones.
        bids.DestroyChildren();
        if (transfer.CurrentBid.Id > 0)
            bids.Add(CreateRow(transfer.CurrentBid, transfer.IsManagerLeading));
        // Checked independently of the current bid. The older bid is never highlighted, even if it
        // is the manager's, and is dimmed to set it apart.
        if (transfer.PreviousBid.Id > 0)
        {
            var previousBid = bids.Add(CreateRow(transfer.PreviousBid, isHighlighted: false));
            previousBid.Alpha = .65f;
        }
    }

    /// <summary>
    /// Needs a bid with its team and the team's user filled in, because both are read without a
    /// check. ShowBids calls it only for bids with an Id above 0.
    /// </summary>
    static ClassicRow CreateRow(Bid bid, bool isHighlighted)
    {
        var manager = bid.Team.User;
        var managerStyle = TextStyles.SmallNote.WithColor(Palette.Cream.WithOpacity(.75f));
        var managerRow = new Row
        {
            Gap = Space.Tiny,
            Children =
            [
                new ManagerFace(manager.ProfilePictureUrl, 24),
                new Label(manager.UserName, managerStyle) { Grow = 1 },
            ],
        };
        var names = new Column { Grow = 1, Children = [new Label(bid.Team.Name, TextStyles.SmallName), managerRow] };
        var amount = new Amount(Currency.Money, Format.Number(bid.Amount), TextStyles.Figure);
        // IsEven is fixed rather than alternating, so both bids get the same kind of row and
        // differ only in highlight and opacity.
        return new(new ClubCrest(bid.Team.ClubLogoUrl, 46), names, amount)
        {
            Height = 66,
            IsHighlighted = isHighlighted,
            IsEven = true,
        };
    }
}
