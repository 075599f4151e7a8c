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

    public void Show(ClubHistoryData history, int teamId)
    {
        story.Show(history.Events, (entry, i) =>
            new TimelineEvent(entry, first: i == 0, last: i == history.Events.Count - 1)
        );
        transfers.Show(history.Transfers, (transfer, i) =>
            new TransferRow(transfer, bought: transfer.ToTeam?.Id == teamId) { IsEven = i % 2 == 0 }
        );
    }

    /// <summary>A list of the latest entries, with a button to show more.</summary>
    sealed class LatestList : Panel
    {
        const int InitialCount = 5;
        const int CountPerPress = 50;

        readonly Column rows = new() { Gap = 0 };
        readonly Button more = new("", ButtonKind.Secondary) { Small = true, Icon = Icon.ChevronDown };
        readonly string none;
        int shownCount = InitialCount;

        /// <param name="none">The text for an empty list.</param>
        public LatestList(string none)
        {
            this.none = none;
            Padding = Space.Small;
            Children = [rows, new Row { Justify = .5f, Children = [more] }];
        }

        public void Show<T>(List<T> all, Func<T, int, Node> row)
        {
            rows.DestroyChildren();
            foreach (var (i, one) in all.Take(shownCount).Index())
                rows.Add(row(one, i));
            if (all.Count == 0)
                rows.Add(new EmptyList(none));
            more.Active = all.Count > shownCount;
            more.Text = $"Show {Math.Min(all.Count - shownCount, CountPerPress)} more";
            more.Pressed = () =>
            {
                shownCount += CountPerPress;
                Show(all, row);
            };
        }
    }

    /// <summary>A transfer. Pressing it opens the player's page.</summary>
    sealed class TransferRow : PressableRow
    {
        const float RowHeight = 96;

        public TransferRow(PlayerTransfer transfer, bool bought)
        {
            Height = RowHeight;
            if (transfer.Player.Id > 0)
                Pressed = () => this.Go(new ToPlayer(transfer.Player.Id));
            var other = bought ? transfer.FromTeam : transfer.ToTeam;
            var picture = new PlayerPicture { Width = 70, Height = 76 };
            picture.Show(transfer.Player);
            Contents =
            [
                picture,
                new Column
                {
                    Grow = 1,
                    Gap = 2,
                    Children =
                    [
                        new Label(transfer.Player.Name, TextStyles.SmallName),
                        new Row
                        {
                            Gap = Space.Tiny,
                            Children =
                            [
                                new IconView(
                                    bought ? Icon.ArrowBottomLeft : Icon.ArrowTopRight,
                                    bought ? Palette.Lime : Palette.Orange,
                                    24
                                ),
                                new Label(
                                    other == null ? "had no club" : $"{(bought ? "from" : "to")} {other.Name}",
                                    TextStyles.Note
                                )
                                {
                                    Grow = 1,
                                },
                            ],
                        },
                    ],
                },
                new Column
                {
                    Align = Align.End,
                    Gap = 2,
                    Children =
                    [
                        new Row
                        {
                            Gap = Space.Small,
                            Children =
                            [
                                new Pill("Bargain", Palette.Green) { Active = bought && transfer.IsBargain },
                                new Amount(Currency.Money, Format.Number(transfer.Amount)),
                            ],
                        },
                        new Label(
                            $"Index {Format.Number(transfer.SkillIndex)} · {transfer.DateText}",
                            TextStyles.SmallNote
                        ),
                    ],
                },
            ];
        }
    }

    sealed class TimelineEvent : Row
    {
        const float LineX = 28;

        readonly bool first,
            last,
            hasTrophy;
        readonly SKColor color;

        public TimelineEvent(ClubHistoryEvent entry, bool first, bool last)
        {
            this.first = first;
            this.last = last;
            hasTrophy = entry.HasTrophy;
            Padding = new Inset(60, Space.Small, 0, Space.Small);
            color =
                hasTrophy ? Palette.Gold
                : first ? Palette.Lime
                : Palette.Muted;
            Add(
                new Column
                {
                    Grow = 1,
                    Gap = 2,
                    Children =
                    [
                        new Label(entry.DateText, TextStyles.Label.In(color)),
                        new Paragraph(entry.Description, TextStyles.Body),
                    ],
                }
            );
        }

        protected override void Draw(SKCanvas canvas)
        {
            const float Y = 24;
            canvas.Box(new SKRect(LineX - 2, first ? Y : 0, LineX + 2, last ? Y : H), 2, Palette.Muted.Opacity(.35f));
            canvas.Disc(LineX, Y, hasTrophy ? 17 : 11, Palette.PanelLow);
            if (hasTrophy)
                canvas.Icon(Icon.Trophy, LineX, Y, 28, color);
            else
                canvas.Disc(LineX, Y, 8, color);
        }
    }
}
