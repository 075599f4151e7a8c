/*
 * Builds the cards for challenges, series, league swaps and requests for points. Each constructor
 * first hands its API requests and the other club's ID to RequestCard, then creates its own
 * widgets and passes them to Fill, which puts them between the title and the answer buttons. A
 * card for something that the manager has sent passes null as the request to accept, and calls
 * AllowWithdrawal to leave a single button. The cards only hold the API requests; they don't send
 * them.
 */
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
            GetOpponent(request, isSent).User.TeamId
        )
    {
        Price = request.Stake;
        // Without a bookmark, both IDs stay 0, even though the challenge has an ID of its own.
        if (request.BookmarkId != 0)
            Series = (request.Id, request.BookmarkId);

        // Looked up again because the arguments of the base constructor can't share a local
        // variable with this body.
        var opponent = GetOpponent(request, isSent);
        var kind = new Pill(request.MatchType, Palette.Red) { Icon = Icon.SwordCross, Filled = true };
        // An inactive quote keeps an empty speech bubble off the card.
        var message = new Quote(request.Message) { Active = request.Message != "" };
        var strengths = new Row
        {
            Gap = Space.Medium,
            Children =
            [
                new Picture(manager.ClubLogoUrl, 44),
                CreateComparison(request, isSent),
                new Picture(opponent.User.ClubLogoUrl, 44),
            ],
        };
        var facts = CreateFacts(ListFacts(request, isSent));
        Fill(opponent.User.ClubLogoUrl, opponent.Name, opponent.User.UserName, kind, message, strengths, facts);
        // If the challenge can't be withdrawn any more, this hides the whole row of buttons, and
        // the card only informs.
        if (isSent)
            AllowWithdrawal(request.CanWithdraw);
    }

    /// <summary>
    /// Static because the base constructor's arguments need it before the instance can be used. The
    /// manager is the challenger in a sent challenge, so the opponent is the challenged team, and
    /// the other way round in a received one.
    /// </summary>
    static Team GetOpponent(Challenge request, bool isSent) => isSent ? request.ChallengedTeam : request.ChallengerTeam;

    /// <summary>Compares the strengths of the clubs. The manager's own club is on the left.</summary>
    static Row CreateComparison(Challenge request, bool isSent)
    {
        return new Row
        {
            Grow = 1,
            Gap = Space.Large * 1.5f,
            Children =
            [
                CreateBar("Bat", request.ChallengerTeamBattingStars, request.ChallengedTeamBattingStars),
                CreateBar("Bowl", request.ChallengerTeamBowlingStars, request.ChallengedTeamBowlingStars),
            ],
        };

        // Puts the manager's own stars first, to match the crests on either side. If a received
        // challenge has 4 stars for the challenger and 3 for the challenged club, the bar gets 3,
        // then 4; if the same challenge was sent, it gets 4, then 3.
        ShareBar CreateBar(string label, float challengerStars, float challengedStars)
        {
            int challenger = Rounding.ToWholeStars(challengerStars);
            int challenged = Rounding.ToWholeStars(challengedStars);
            var bar = new ShareBar(label) { Grow = 1 };
            if (isSent)
                bar.Show(challenger, challenged);
            else
                bar.Show(challenged, challenger);
            return bar;
        }
    }

    static List<Pill> ListFacts(Challenge request, bool isSent)
    {
        // Used only if the match starts on acceptance. The sender has to wait for the other
        // manager, while the receiver starts it by accepting.
        string startOnAcceptance = isSent ? "Once they accept" : "Right away";
        string start = request.StartsImmediately ? startOnAcceptance : request.FormatStartTime();
        // The venue comes as HTML with line breaks, but a pill has a single line, so the breaks
        // become dots.
        string venue = SimpleHtml.ToText(request.VenueText, lineBreak: " · ");
        List<Pill> facts =
        [
            new(start, Palette.Cyan) { Icon = Icon.ClockOutline },
            new(venue, Palette.Blue) { Icon = Icon.Stadium },
        ];
        if (request.PitchType != "")
            facts.Add(new(request.PitchType, Palette.Green) { Icon = Icon.Grass });

        // The bounty is club money, while stake and fee are Glintcoins. It therefore gets its own
        // pill next to either of them, and only rules out "Free".
        bool hasBounty = request.Bounty > 0;
        // The order decides which pill is shown: a stake hides the fee, and "Free" needs all three
        // amounts to be 0 or less. With a stake of 0, a fee of 0 and a bounty of 500, the bounty
        // is the only price shown.
        if (request.Stake > 0)
            facts.Add(CreateGlintcoinPill("Stake", request.Stake));
        else if (request.Fee > 0)
            facts.Add(CreateGlintcoinPill("Costs", request.Fee));
        else if (!hasBounty)
            facts.Add(new("Free", Palette.Muted) { Icon = Icon.DiamondOutline });
        if (hasBounty)
            facts.Add(CreateBounty(request.Bounty));

        if (request.IsCaptainMode)
            facts.Add(new("You're the captain", Palette.Orange) { Icon = Icon.ShipWheel });
        // This pill and the next one name restrictions, so they appear when the permission is
        // missing.
        if (!request.CanUseBorrowedPlayers)
            facts.Add(new("No borrowed players", Palette.Muted) { Icon = Icon.AccountSwitch });
        if (!request.CanGetAchievement)
            facts.Add(new("No achievement progress", Palette.Muted) { Icon = Icon.MedalOutline });
        return facts;
    }

    static Pill CreateGlintcoinPill(string label, int amount) =>
        new($"{label} {Quantity.Of(amount, "Glintcoin")}", Palette.Violet) { Icon = Icon.DiamondStone };
}

/// <summary>The message that comes with a request, in a speech bubble.</summary>
sealed class Quote : Node
{
    readonly Paragraph paragraph;

    public Quote(string text) =>
        paragraph = Add(new Paragraph(text, TextStyles.Body.WithColor(Palette.Ink).WithSize(21)) { MaxLines = 4 });

    /// <summary>
    /// Asks for the paragraph's height at the width that Arrange will give it, since the width
    /// decides where lines wrap. The 24 is the margin of 12 above and below the text; change it in
    /// both methods together.
    /// </summary>
    protected override SKSize Measure(float available) =>
        new(available, paragraph.GetDesiredSize(available - 2 * Space.Medium).Height + 24);

    protected override void Arrange() => paragraph.Place(Space.Medium, 12, W - 2 * Space.Medium, H - 24);

    protected override void Draw(SKCanvas canvas)
    {
        // The bubble's tail points up at the sender. Its tip is 12 above the bounds, which is just
        // the card's gap, and its base reaches 2 into the box, which is drawn afterwards and
        // covers the seam.
        canvas.DrawShape("M24 2 L34 -12 L46 2 Z", SKColors.White);
        canvas.DrawBox(Bounds, Space.SmallCorner, Fill.Vertical(SKColors.White, Palette.PaperLow));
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
        // Unlike a challenge, a series passes on its ID even if it has no bookmark yet.
        Series = (series.Id, series.BookmarkId);
        var team = series.Challenger;
        var kind = new Pill("Series", Palette.Orange) { Icon = Icon.Tournament, Filled = true };
        // Stretched, so that all days are equally tall although their pitch types may take a
        // different number of lines.
        var matchDays = new Row
        {
            Gap = Space.Small,
            Align = Align.Stretch,
            Children = [.. series.Matches.Select(match => new MatchDay(match))],
        };
        var bounty =
            series.Bounty > 0
                ? CreateBounty(series.Bounty)
                : new Pill("No bounty", Palette.Muted) { Icon = Icon.TreasureChest };
        Fill(team.User.ClubLogoUrl, team.Name, team.User.UserName, kind, matchDays, CreateFacts(bounty));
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
            // The start is in Unix seconds, and is shown in the time zone of the manager's
            // machine.
            var start = DateTimeOffset.FromUnixTimeSeconds(match.StartTime).ToLocalTime();
            // The invariant culture keeps the names of days and months in English, like the other
            // texts, whatever the machine's language.
            AddLine(start.ToString("ddd d MMM", CultureInfo.InvariantCulture), TextStyles.SmallNote);
            AddLine(start.ToString("HH:mm", CultureInfo.InvariantCulture), TextStyles.SmallFigure);
            // One line per word keeps the column narrow, as all matches of the series share one
            // row.
            foreach (string word in match.PitchType.Split(' '))
                AddLine(word, TextStyles.SmallNote.WithColor(Palette.Green.Lighten(.4f)));
        }

        void AddLine(string text, TextStyle style) => Add(new Label(text, style) { Align = .5f });
    }
}

/// <summary>Another manager's request to swap leagues.</summary>
sealed class SwapCard : RequestCard
{
    public SwapCard(LeagueSwitchRequest request)
        : base(ApiHelper.AcceptLeagueSwap(request.Id), ApiHelper.RejectLeagueSwap(request.Id), request.Team.Id)
    {
        var kind = new Pill("Swap", Palette.Blue) { Icon = Icon.SwapHorizontal, Filled = true };
        var explanation = new Paragraph(Explain(request), TextStyles.Body) { MaxLines = 2, Grow = 1 };
        // Hidden if the swap brings no Glintcoins; the explanation then takes the whole row.
        var payment = new Amount(Currency.Glintcoins, $"+{request.Glintcoins}", TextStyles.Figure)
        {
            Active = request.Glintcoins > 0,
        };
        Fill(
            request.Team.User.ProfilePictureUrl,
            request.UserName,
            request.Team.Name,
            kind,
            new Row { Gap = Space.Small, Children = [explanation, payment] }
        );
        // Highlight copies this text to the button that replaces Accept, so set it before that
        // call.
        Accept.Text = "Swap";
        Question = request.Consequences;
    }

    /// <summary>
    /// Shared with SentSwapCard: the sentence holds for both sides, since each manager moves to the
    /// other's league.
    /// </summary>
    public static string Explain(LeagueSwitchRequest request) =>
        $"You would play in League {request.Team.League?.Name}, and {request.UserName} in yours.";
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
        // Integer division rounds the manager's half down, and the council gets the rest, so the
        // two always add up to the request. Of 25 points, the manager gives 12 and the council 13.
        int givenByManager = request.DonationPoints / 2;
        int givenByCouncil = request.DonationPoints - givenByManager;
        var kind = new Pill("Points", Palette.Gold) { Icon = Icon.Star, Filled = true };
        var shares = new Row
        {
            Gap = Space.Small,
            Justify = .5f,
            Children =
            [
                new Amount(Currency.Reputation, $"{givenByManager}", TextStyles.Figure),
                new Label("from you", TextStyles.Note),
                new IconView(Icon.PlusThick, Palette.Muted, 24),
                new Amount(Currency.Reputation, $"{givenByCouncil}", TextStyles.Figure),
                new Label("from the council", TextStyles.Note),
            ],
        };
        string goal = $"{Quantity.Of(request.DonationPoints, "point")} to {request.NextLevelName} Manager";
        Fill(request.User.ProfilePictureUrl, request.User.UserName, goal, kind, shares);
        Accept.Text = $"Give {givenByManager}";
        // An empty reason means that the manager can give the points. Otherwise the button is
        // disabled, and is handed the reason.
        Accept.SetEnabled(request.WhyNotGive == "", request.WhyNotGive);
    }
}

/// <summary>The manager's own request to swap leagues with another manager.</summary>
sealed class SentSwapCard : RequestCard
{
    /// <summary>
    /// There is nothing to accept, so the request to decline is the one that cancels the swap, and
    /// AllowWithdrawal labels its button accordingly.
    /// </summary>
    public SentSwapCard(LeagueSwitchRequest request)
        : base(null, ApiHelper.CancelLeagueSwap(request.Id), request.Team.Id)
    {
        Fill(
            request.Team.User.ProfilePictureUrl,
            request.UserName,
            request.Team.Name,
            new Pill("Swap", Palette.Blue) { Icon = Icon.SwapHorizontal, Filled = true },
            new Paragraph(SwapCard.Explain(request), TextStyles.Body) { MaxLines = 2 }
        );
        AllowWithdrawal();
    }
}
