/*
 * Lays out the warm-up cup page and switches it between a cup in progress and one without a next
 * opponent. The constructor builds the opponent panel once, BuildContents places it under the
 * stairs, and each call of Show refills the same nodes, so it can be called again after every
 * load. The view fetches nothing and sets no button handlers, as WarmUpController does both.
 */
namespace Vantrel.Game;

/// <summary>Shows the rounds of the warm-up cup as stairs, and the next opponent.</summary>
public sealed class WarmUpView : LoadedView
{
    public readonly Button LineupButton = new("Line-up", ButtonKind.Secondary)
    {
        Name = nameof(LineupButton),
        Icon = Icon.AccountGroup,
        Width = 230,
        Height = Space.MainButton,
    };
    public readonly Button PlayButton = new("Play")
    {
        Name = nameof(PlayButton),
        Icon = Icon.Play,
        Grow = 1,
        Height = Space.MainButton,
    };
    public readonly Button LeagueButton = new("On to the league")
    {
        Icon = Icon.Trophy,
        Grow = 1,
        Height = Space.MainButton,
    };

    readonly CupStairs stairs = new() { Grow = 1 };
    readonly ClubCrest crest = new("", 96);
    readonly NameLine name = new("", TextStyles.Title);
    readonly Label pitch = new("", TextStyles.Name.WithColor(Palette.Lime));
    readonly Paragraph pitchDescription = new("", TextStyles.Note) { MaxLines = 2 };
    readonly DisciplineRating batting = new(Discipline.Batting, large: true);
    readonly DisciplineRating bowling = new(Discipline.Bowling, large: true);
    /// <summary>
    /// Kept in a field because Show hides the whole panel when there is no opponent.
    /// </summary>
    readonly Panel opponentPanel;

    public WarmUpView()
    {
        Currencies = [Currency.Money];
        HasFooter = true;
        var details = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Children = [name, pitch, pitchDescription],
        };
        var strengths = new Column
        {
            Align = Align.Start,
            Gap = Space.Small,
            Children = [batting, bowling],
        };
        opponentPanel = new()
        {
            Child = new Row { Gap = Space.Medium, Children = [crest, details, strengths] },
        };
    }

    protected override Node BuildContents() =>
        new Column
        {
            Children = [Page.Body(stairs, opponentPanel), Page.Footer(LineupButton, PlayButton, LeagueButton)],
        };

    /// <param name="shirt">The shirt of the player who climbs the stairs.</param>
    public void Show(WarmUpPage cup, Shirt shirt)
    {
        string[] rounds = [.. cup.Rounds.Select(round => round.Name)];
        string[] prizes = [.. cup.Rounds.Select(round => Format.Money(round.Money))];
        // Names and prizes come from the same list, so entry i of both arrays belongs to round i.
        var steps = CupStep.Of(rounds, prizes, cup.Rounds.Count, cup.RoundsWon, isStillIn: true);
        stairs.Show(CupStyle.Beginner, steps, shirt);

        // The missing opponent decides what is visible, not RoundsWon: Play and the league button
        // thus take turns in the footer.
        bool isInProgress = cup.Opponent != null;
        opponentPanel.Active = isInProgress;
        LineupButton.Active = isInProgress;
        PlayButton.Active = isInProgress;
        LeagueButton.Active = !isInProgress;
        // Tests the property again instead of isInProgress, because the compiler's null analysis
        // doesn't follow a bool variable.
        if (cup.Opponent != null)
            ShowOpponent(cup.Opponent);
    }

    void ShowOpponent(Team opponent)
    {
        crest.Source = opponent.ClubLogoUrl;
        name.Text = opponent.Name;
        pitch.Text = opponent.Stadium.PitchType;
        pitchDescription.Text = opponent.Stadium.PitchDescription;
        // Ratings are rounded before they are shown, so two teams with slightly different
        // strengths can show equal stars.
        batting.Stars = Rounding.ToWholeStars(opponent.BattingStars);
        bowling.Stars = Rounding.ToWholeStars(opponent.BowlingStars);
    }
}
