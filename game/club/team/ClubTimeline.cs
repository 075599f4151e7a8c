/*
 * Shows a club's events and its transfers as two lists that reveal their entries in steps. Show
 * hands each list its entries and a function that builds a row from an entry and its index. A list
 * builds all its rows anew each time, whether new history arrives or its button is pressed. The
 * number of visible entries therefore belongs to the list and not to its rows, and survives both.
 */
namespace Vantrel.Game;

/// <summary>Lists the events in the club's history, and its transfers.</summary>
public sealed class ClubTimeline : Column
{
    readonly LatestList story = new("Nothing to tell yet.");
    readonly LatestList transfers = new("No transfers yet.");

    public ClubTimeline()
    {
        Gap = Space.Small;
        Children = [new Heading("The club's story"), story, new Heading("Transfers"), transfers];
    }

    /// <summary>
    /// The team ID must be that of the club whose history is passed, because it decides whether a
    /// transfer is a purchase or a sale.
    /// </summary>
    public void Show(ClubHistoryData history, int teamId)
    {
        // The last event is found by the full count, not by the visible one. With 8 events of
        // which 5 are visible, the fifth has index 4 and not 7, so its line runs on to the bottom
        // edge.
        story.Show(history.Events, (entry, i) =>
            new TimelineEvent(entry, isFirst: i == 0, isLast: i == history.Events.Count - 1)
        );
        // A transfer without a receiving club never equals the team ID, so it is listed as a sale.
        transfers.Show(history.Transfers, (transfer, i) =>
            new TransferRow(transfer, isPurchase: transfer.ToTeam?.Id == teamId) { IsEven = i % 2 == 0 }
        );
    }

    /// <summary>A list of the latest entries, with a button to show more.</summary>
    sealed class LatestList : Panel
    {
        const int InitialCount = 5;
        const int CountPerPress = 50;

        /// <summary>
        /// Without a gap, the pieces of line that neighbouring events draw meet and look like one
        /// line.
        /// </summary>
        readonly Column rows = new() { Gap = 0 };
        readonly Button moreButton = new("", ButtonKind.Secondary) { Small = true, Icon = Icon.ChevronDown };
        readonly string emptyMessage;
        /// <summary>
        /// Only grows, and Show doesn't reset it, so an expanded list stays expanded when the page
        /// refreshes.
        /// </summary>
        int shownCount = InitialCount;

        public LatestList(string emptyMessage)
        {
            this.emptyMessage = emptyMessage;
            Padding = Space.Small;
            Children = [rows, new Row { Justify = .5f, Children = [moreButton] }];
        }

        /// <param name="createRow">Creates the row for an entry and its index.</param>
        public void Show<T>(List<T> entries, Func<T, int, Node> createRow)
        {
            // Show runs again on every press and refresh, so the old rows must go first or the
            // entries would appear twice.
            rows.DestroyChildren();
            foreach (var (i, entry) in entries.Take(shownCount).Index())
                rows.Add(createRow(entry, i));
            if (entries.Count == 0)
                rows.Add(new EmptyList(emptyMessage));
            // With 60 entries, 55 are hidden at first and the button offers 50 more. After one
            // press 55 are visible and it offers 5, and after the next the difference is 60 - 105
            // = -45, which hides the button.
            int hiddenCount = entries.Count - shownCount;
            moreButton.Active = hiddenCount > 0;
            moreButton.Text = $"Show {Math.Min(hiddenCount, CountPerPress)} more";
            // Replaced on each call, so that a press continues with the entries passed last and
            // not with older ones.
            moreButton.Pressed = () =>
            {
                shownCount += CountPerPress;
                Show(entries, createRow);
            };
        }
    }

    /// <summary>A transfer. Pressing it opens the player's page.</summary>
    sealed class TransferRow : PressableRow
    {
        const float RowHeight = 96;

        public TransferRow(PlayerTransfer transfer, bool isPurchase)
        {
            Height = RowHeight;
            // A player without a positive ID has no page to open, so the row gets no action.
            if (transfer.Player.Id > 0)
                Pressed = () => this.Go(new ToPlayer(transfer.Player.Id));
            var picture = new PlayerPicture { Width = 70, Height = 76 };
            picture.Show(transfer.Player);
            Contents = [picture, CreateNames(transfer, isPurchase), CreatePrice(transfer, isPurchase)];
        }

        /// <summary>Creates the player's name above that of the other club.</summary>
        static Column CreateNames(PlayerTransfer transfer, bool isPurchase)
        {
            var arrow = isPurchase
                ? new IconView(Icon.ArrowBottomLeft, Palette.Lime, 24)
                : new IconView(Icon.ArrowTopRight, Palette.Orange, 24);
            var otherClub = new Label(DescribeOtherClub(transfer, isPurchase), TextStyles.Note) { Grow = 1 };
            return new()
            {
                Grow = 1,
                Gap = 2,
                Children =
                [
                    new Label(transfer.Player.Name, TextStyles.SmallName),
                    new Row { Gap = Space.Tiny, Children = [arrow, otherClub] },
                ],
            };
        }

        static Column CreatePrice(PlayerTransfer transfer, bool isPurchase)
        {
            // Only the buying club sees the mark. The same transfer in the seller's list doesn't
            // show it.
            var bargain = new Pill("Bargain", Palette.Green) { Active = isPurchase && transfer.IsBargain };
            var amount = new Amount(Currency.Money, Format.Number(transfer.Amount));
            string details = $"Index {Format.Number(transfer.SkillIndex)} · {transfer.DateText}";
            return new()
            {
                Align = Align.End,
                Gap = 2,
                Children =
                [
                    new Row { Gap = Space.Small, Children = [bargain, amount] },
                    new Label(details, TextStyles.SmallNote),
                ],
            };
        }

        static string DescribeOtherClub(PlayerTransfer transfer, bool isPurchase)
        {
            // The other club is the seller of a purchase and the buyer of a sale.
            var otherClub = isPurchase ? transfer.FromTeam : transfer.ToTeam;
            if (otherClub == null)
                return "had no club";
            return isPurchase ? $"from {otherClub.Name}" : $"to {otherClub.Name}";
        }
    }

    sealed class TimelineEvent : Row
    {
        const float LineX = 28;

        readonly bool isFirst,
            isLast,
            hasTrophy;
        readonly SKColor color;

        public TimelineEvent(ClubHistoryEvent entry, bool isFirst, bool isLast)
        {
            this.isFirst = isFirst;
            this.isLast = isLast;
            hasTrophy = entry.HasTrophy;
            // The inset of 60 keeps the texts clear of the mark, whose largest disc reaches from
            // 28 - 17 = 11 to 28 + 17 = 45.
            Padding = new Inset(60, Space.Small, 0, Space.Small);
            // The first event stands out in lime, but a trophy's gold takes precedence even there.
            var ordinaryColor = isFirst ? Palette.Lime : Palette.Muted;
            color = hasTrophy ? Palette.Gold : ordinaryColor;
            var texts = new Column
            {
                Grow = 1,
                Gap = 2,
                Children =
                [
                    new Label(entry.DateText, TextStyles.Label.WithColor(color)),
                    new Paragraph(entry.Description, TextStyles.Body),
                ],
            };
            Add(texts);
        }

        /// <summary>
        /// Draws the event's mark, a trophy or a dot, and its part of the line that connects all events.
        /// </summary>
        protected override void Draw(SKCanvas canvas)
        {
            const float MarkY = 24;
            // The line spans the whole row, except that it starts at the first event's mark and
            // ends at the last one's. A single event has both ends at 24, so its line has no
            // height.
            float lineTop = isFirst ? MarkY : 0;
            float lineBottom = isLast ? MarkY : H;
            var line = new SKRect(LineX - 2, lineTop, LineX + 2, lineBottom);
            canvas.DrawBox(line, 2, Palette.Muted.WithOpacity(.35f));

            // a disc in the colour of the panel separates the mark from the line
            canvas.DrawDisc(LineX, MarkY, hasTrophy ? 17 : 11, Palette.PanelLow);
            if (hasTrophy)
                canvas.DrawIcon(Icon.Trophy, LineX, MarkY, 28, color);
            else
                canvas.DrawDisc(LineX, MarkY, 8, color);
        }
    }
}
