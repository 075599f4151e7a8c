namespace Vantrel.Game;

/// <summary>
/// A request from another manager, with buttons to accept or decline it, or one that the manager has sent.
/// </summary>
public abstract class RequestCard : Panel
{
    readonly Row answers;

    /// <param name="toAccept">Accepts the request; null if the manager has sent it.</param>
    protected RequestCard(
        ApiRequest<MatchCreationResponse>? toAccept,
        ApiRequest<MatchCreationResponse> toDecline,
        int teamId
    )
    {
        AcceptApiRequest = toAccept;
        DeclineApiRequest = toDecline;
        TeamId = teamId;
        Gap = 12;
        Padding = Space.Medium;
        Accept = new("Accept", ButtonKind.Secondary)
        {
            Name = nameof(Accept),
            Small = true,
            Grow = 1,
        };
        Decline = new("Decline", ButtonKind.Secondary)
        {
            Name = nameof(Decline),
            Small = true,
            Width = 180,
        };
        answers = new Row { Gap = 12, Children = [Decline, Accept] };
    }

    public ApiRequest<MatchCreationResponse>? AcceptApiRequest { get; }
    public ApiRequest<MatchCreationResponse> DeclineApiRequest { get; }

    /// <summary>The ID of the other manager's club, which opens when <see cref="ManagerButton"/> is pressed.</summary>
    public int TeamId { get; }

    public PressableArea ManagerButton { get; } = new() { Grow = 1 };
    public Button Accept { get; private set; }
    public Button Decline { get; }

    /// <summary>
    /// The question that the manager is asked before the request is accepted. Empty if there is none.
    /// </summary>
    public string Question { get; protected init; } = "";

    /// <summary>The price of accepting the request, in Glintcoins.</summary>
    public int Price { get; protected init; }

    /// <summary>The IDs of the requested series and of its bookmark, or 0 if there is none.</summary>
    public (int Id, int BookmarkId) Series { get; protected init; }

    /// <summary>Bookmarks the series, so that the manager can find it later.</summary>
    public IconButton BookmarkButton { get; } =
        new(Icon.BookmarkOutline, 52) { Name = nameof(BookmarkButton), Active = false };

    /// <summary>
    /// Highlights this request as the one to answer first, and makes <see cref="Accept"/> the main button.
    /// </summary>
    public void Highlight()
    {
        Tone = Tone.Lit;
        var mainButton = new Button(Accept.Text)
        {
            Name = nameof(Accept),
            Small = true,
            Grow = 1,
        };
        Accept.Destroy();
        Accept = answers.Add(mainButton);
    }

    /// <param name="picture">The name or URL of the other manager's face or crest.</param>
    /// <param name="kind">The kind of request, in a word.</param>
    /// <param name="details">The widgets between the title and the buttons.</param>
    protected void Fill(string picture, string title, string subtitle, Pill kind, params Node[] details)
    {
        var titles = new Column
        {
            Grow = 1,
            Gap = 2,
            Children =
            [
                new Label(title, TextStyles.Name),
                new Label(subtitle, TextStyles.Note.WithColor(Palette.Text)),
            ],
        };
        ManagerButton.Add(new Row { Gap = 12, Children = [new ManagerFace(picture, 62), titles] });
        Add(new Row { Gap = 12, Children = [ManagerButton, kind, BookmarkButton] });
        foreach (var detail in details)
            Add(detail);
        Add(answers);
    }

    /// <summary>
    /// Replaces the buttons with a single one that withdraws the request, for requests that the manager has sent.
    /// </summary>
    protected void AllowWithdrawal(bool canWithdraw = true)
    {
        Tone = Tone.Well;
        Decline.Text = "Withdraw";
        Decline.Grow = 1;
        Accept.Active = false;
        answers.Active = canWithdraw;
    }

    protected static Grid CreateFacts(params IReadOnlyList<Pill> facts) =>
        new() { Gap = Space.Small, Children = facts };

    /// <summary>Shows the bounty: the club money that the manager has to pay to accept the request.</summary>
    protected static Pill CreateBounty(int amount) =>
        new($"Bounty {Format.Money(amount)}", Palette.Gold) { Icon = Icon.TreasureChest };
}
