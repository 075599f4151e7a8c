using System.Globalization;

namespace Vantrel.Game;

/// <summary>A challenge that the manager has received or sent.</summary>
sealed class ChallengeCard : RequestCard
{
    /// <param name="isSent">Whether the manager has sent the challenge.</param>
    public ChallengeCard(Challenge request, CurrentUserData manager, bool isSent = false)
        : base(
            isSent ? null : ApiHelper.AcceptChallenge(request.Id),
            isSent ? ApiHelper.WithdrawChallenge(request.Id) : ApiHelper.RejectChallenge(request.Id),
            (isSent ? request.ChallengedTeam : request.ChallengerTeam).User.TeamId
        )
    {
        Price = request.Stake;
        if (request.BookmarkId != 0)
            Series = (request.Id, request.BookmarkId);
        var other = isSent ? request.ChallengedTeam : request.ChallengerTeam;
        ShareBar batting = new("Bat") { Grow = 1 };
        ShareBar bowling = new("Bowl") { Grow = 1 };
        Compare(batting, request.ChallengedTeamBattingStars, request.ChallengerTeamBattingStars);
        Compare(bowling, request.ChallengedTeamBowlingStars, request.ChallengerTeamBowlingStars);
        var kind = new Pill(request.MatchType, Palette.Red) { Icon = Icon.SwordCross, Filled = true };
        Fill(
            other.User.ClubLogoUrl,
            other.Name,
            other.User.UserName,
            kind,
            request.Message == "" ? new Node { Active = false } : new Quote(request.Message),
            new Row
            {
                Gap = Space.Medium,
                Children =
                [
                    new Picture(manager.ClubLogoUrl, 44),
                    new Row
                    {
                        Grow = 1,
                        Gap = Space.Large * 1.5f,
                        Children = [batting, bowling],
                    },
                    new Picture(other.User.ClubLogoUrl, 44),
                ],
            },
            Facts(
                new Pill(request.StartsImmediately ? "Right away" : request.FormatStartTime(), Palette.Cyan)
                {
                    Icon = Icon.ClockOutline,
                },
                new Pill(SimpleHtml.ToText(request.VenueText, lineBreak: " · "), Palette.Blue) { Icon = Icon.Stadium },
                request.PitchType == "" ? null : new Pill(request.PitchType, Palette.Green) { Icon = Icon.Grass },
                request.Stake > 0
                        ? new Pill($"Stake {Quantity.Of(request.Stake, "Glintcoin")}", Palette.Violet)
                        {
                            Icon = Icon.DiamondStone,
                        }
                    : request.Fee > 0
                        ? new Pill($"Costs {Quantity.Of(request.Fee, "Glintcoin")}", Palette.Violet)
                        {
                            Icon = Icon.DiamondStone,
                        }
                    : request.Bounty > 0 ? null
                    : new Pill("Free", Palette.Muted) { Icon = Icon.DiamondOutline },
                request.Bounty > 0 ? Bounty(request.Bounty) : null,
                request.IsCaptainMode ? new Pill("You're the captain", Palette.Orange) { Icon = Icon.ShipWheel } : null,
                request.CanUseBorrowedPlayers
                    ? null
                    : new Pill("No borrowed players", Palette.Muted) { Icon = Icon.AccountSwitch },
                request.CanGetAchievement
                    ? null
                    : new Pill("No achievement progress", Palette.Muted) { Icon = Icon.MedalOutline }
            )
        );
        if (isSent)
            AllowWithdrawal(request.CanWithdraw);

        // show the manager's own side on the left
        void Compare(ShareBar bar, float challenged, float challenger)
        {
            var (own, theirs) = isSent ? (challenger, challenged) : (challenged, challenger);
            bar.Show(Rounding.WholeStars(own), Rounding.WholeStars(theirs));
        }
    }
}

/// <summary>The message that comes with a request, in a speech bubble.</summary>
sealed class Quote : Node
{
    readonly Paragraph words;

    public Quote(string text) =>
        words = Add(new Paragraph(text, TextStyles.Body.In(Palette.Ink).Sized(21)) { MaxLines = 4 });

    protected override SKSize Measure(float available) =>
        new(available, words.GetDesiredSize(available - 2 * Space.Medium).Height + 24);

    protected override void Arrange() => words.Place(Space.Medium, 12, W - 2 * Space.Medium, H - 24);

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Shape("M24 2 L34 -12 L46 2 Z", SKColors.White);
        canvas.Box(Box, Space.SmallCorner, Fill.Vertical(SKColors.White, Palette.PaperLow));
    }
}

/// <summary>A request to play a series of several matches.</summary>
sealed class SeriesCard : RequestCard
{
    public SeriesCard(BilateralSeries series)
        : base(
            ApiHelper.AcceptBilateralSeries(series.Id),
            ApiHelper.RejectBilateralSeries(series.Id),
            series.Challenger.Id
        )
    {
        Series = (series.Id, series.BookmarkId);
        var team = series.Challenger;
        Fill(
            team.User.ClubLogoUrl,
            team.Name,
            team.User.UserName,
            new Pill("Series", Palette.Orange) { Icon = Icon.Tournament, Filled = true },
            new Row
            {
                Gap = Space.Small,
                Align = Align.Stretch,
                Children = [.. series.Matches.Select(match => new MatchDay(match))],
            },
            Facts(
                series.Bounty > 0
                    ? Bounty(series.Bounty)
                    : new Pill("No bounty", Palette.Muted) { Icon = Icon.TreasureChest }
            )
        );
    }

    sealed class MatchDay : Panel
    {
        public MatchDay(Match match)
        {
            Tone = Tone.Well;
            Grow = 1;
            Corner = Space.SmallCorner;
            Gap = 0;
            Padding = new Inset(Space.Small, Space.Small);
            var start = DateTimeOffset.FromUnixTimeSeconds(match.StartTime).ToLocalTime();
            Children =
            [
                new Label(start.ToString("ddd d MMM", CultureInfo.InvariantCulture), TextStyles.SmallNote)
                {
                    Align = .5f,
                },
                new Label(start.ToString("HH:mm", CultureInfo.InvariantCulture), TextStyles.SmallFigure)
                {
                    Align = .5f,
                },
                .. match
                    .PitchType.Split(' ')
                    .Select(word => new Label(word, TextStyles.SmallNote.In(Palette.Green.Lighter(.4f)))
                    {
                        Align = .5f,
                    }),
            ];
        }
    }
}

/// <summary>Another manager's request to swap leagues.</summary>
sealed class SwapCard : RequestCard
{
    public SwapCard(LeagueSwitchRequest request)
        : base(ApiHelper.AcceptLeagueSwap(request.Id), ApiHelper.RejectLeagueSwap(request.Id), request.Team.Id)
    {
        Fill(
            request.Team.User.ProfilePictureUrl,
            request.UserName,
            request.Team.Name,
            new Pill("Swap", Palette.Blue) { Icon = Icon.SwapHorizontal, Filled = true },
            new Row
            {
                Gap = Space.Small,
                Children =
                [
                    new Paragraph(
                        $"You would play in League {request.Team.League?.Name}, and {request.UserName} in yours.",
                        TextStyles.Body
                    )
                    {
                        MaxLines = 2,
                        Grow = 1,
                    },
                    new Amount(Currency.Glintcoins, $"+{request.Glintcoins}", TextStyles.Figure)
                    {
                        Active = request.Glintcoins > 0,
                    },
                ],
            }
        );
        Accept.Text = "Swap";
        Question = request.Consequences;
    }
}

/// <summary>
/// A friend's request for the points that they need to reach the next level. The manager gives half of the points. The
/// other half is a gift from the league's council.
/// </summary>
sealed class PointsCard : RequestCard
{
    public PointsCard(PointsDonationRequest request)
        : base(
            ApiHelper.AcceptPointsRequest(request.Id),
            ApiHelper.RejectPointsRequest(request.Id),
            request.User.TeamId
        )
    {
        int half = request.DonationPoints / 2;
        Fill(
            request.User.ProfilePictureUrl,
            request.User.UserName,
            $"{Quantity.Of(request.DonationPoints, "point")} to {request.NextLevelName} Manager",
            new Pill("Points", Palette.Gold) { Icon = Icon.Star, Filled = true },
            new Row
            {
                Gap = Space.Small,
                Justify = .5f,
                Children =
                [
                    new Amount(Currency.Reputation, $"{half}", TextStyles.Figure),
                    new Label("from you", TextStyles.Note),
                    new IconView(Icon.PlusThick, Palette.Muted, 24),
                    new Amount(Currency.Reputation, $"{request.DonationPoints - half}", TextStyles.Figure),
                    new Label("from the council", TextStyles.Note),
                ],
            }
        );
        Accept.Text = $"Give {half}";
        Accept.SetEnabled(request.WhyNotGive == "", request.WhyNotGive);
    }
}

/// <summary>The manager's own request to swap leagues with another manager.</summary>
sealed class SentSwapCard : RequestCard
{
    public SentSwapCard(LeagueSwitchRequest request)
        : base(null, ApiHelper.CancelLeagueSwap(request.Id), request.Team.Id)
    {
        Fill(
            request.Team.User.ProfilePictureUrl,
            request.UserName,
            request.Team.Name,
            new Pill("Swap", Palette.Blue) { Icon = Icon.SwapHorizontal, Filled = true },
            new Paragraph(
                $"You would play in League {request.Team.League?.Name}, and {request.UserName} in yours.",
                TextStyles.Body
            )
            {
                MaxLines = 2,
            }
        );
        AllowWithdrawal();
    }
}
