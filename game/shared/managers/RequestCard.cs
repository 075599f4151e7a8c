namespace Vantrel.Game;

/// <summary>Somebody asks for something: who, what for, and the two answers.</summary>
public abstract class RequestCard : Panel
{
    readonly Row answers;

    /// <param name="toAccept">What is asked of the server for a yes; for what the manager has asked himself there is none.</param>
    protected RequestCard(Address<ChallengeRequestData>? toAccept, Address<ChallengeRequestData> toDecline, int teamId)
    {
        (ToAccept, ToDecline, TeamId, Gap, Padding) = (toAccept, toDecline, teamId, 12, Space.Medium);
        Accept = new("Accept", ButtonKind.Secondary) { Name = nameof(Accept), Small = true, Grow = 1 };
        Decline = new("Decline", ButtonKind.Secondary) { Name = nameof(Decline), Small = true, Width = 180 };
        answers = new Row { Gap = 12, Children = [Decline, Accept] };
    }

    public Address<ChallengeRequestData>? ToAccept { get; }
    public Address<ChallengeRequestData> ToDecline { get; }

    /// <summary>The club of the other manager. Pressing him leads there.</summary>
    public int TeamId { get; }

    public Touchable Who { get; } = new() { Grow = 1 };
    public Button Accept { get; private set; }
    public Button Decline { get; }

    /// <summary>What the manager is told before his yes counts; empty: nothing.</summary>
    public string Question { get; protected init; } = "";

    /// <summary>Glintcoins that a yes takes.</summary>
    public int Price { get; protected init; }

    /// <summary>The series that is asked for, and its bookmark; 0: there is none.</summary>
    public (int Id, int BookmarkId) Series { get; protected init; }

    /// <summary>For whoever wants to find the series again.</summary>
    public IconButton BookmarkButton { get; } = new(Icon.BookmarkOutline, 52) { Name = nameof(BookmarkButton), Active = false };

    /// <summary>The one to answer first: it is lit, and its yes is the main button.</summary>
    public void MakeMain()
    {
        string yes = Accept.Text;
        Accept.Destroy();
        (Tone, Accept) = (Tone.Lit, answers.Add(new Button(yes) { Name = nameof(Accept), Small = true, Grow = 1 }));
    }

    /// <param name="kind">What is asked for, in a word.</param>
    protected void Fill(string picture, string who, string team, Pill kind, params Node[] about)
    {
        var name = new Column { Grow = 1, Gap = 2, Children = [new Label(who, Letter.Name), new Label(team, Letter.Note.In(Palette.Text))] };
        Who.Add(new Row { Gap = 12, Children = [new ManagerFace(picture, 62), name] });
        Add(new Row { Gap = 12, Children = [Who, kind, BookmarkButton] });
        foreach (var part in about) Add(part);
        Add(answers);
    }

    /// <summary>The manager has asked for it himself: there is nothing to accept, but he may think better of it.</summary>
    protected void LetTakeBack(bool canStill = true) =>
        (Tone, Decline.Text, Decline.Grow, Accept.Active, answers.Active) = (Tone.Well, "Take back", 1, false, canStill);

    protected static Grid Facts(params Pill?[] facts) => new() { Gap = Space.Small, Children = [.. facts.OfType<Pill>()] };

    /// <summary>The club money that a yes takes.</summary>
    protected static Pill Bounty(int amount) => new($"Bounty {Format.Money(amount)}", Palette.Gold) { Icon = Icon.TreasureChest };
}
