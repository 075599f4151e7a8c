/*
 * Shows one skill of one player and lets the caller preview and then play the effect of training
 * it. The constructor and BuildContents create a fixed layout, and Show fills it with a player, a
 * skill and new card tiles. Presses on tiles go out through CardPressed. The caller answers a
 * changed selection with Preview, which updates the bar, the progress text and the button.
 * AnimateRise plays the result from the state that Show and Preview left behind, and locks the
 * cards until the next Show.
 */
namespace Vantrel.Game;

/// <summary>Shows one of a player's skills, the cards that improve it, and a preview of their effect.</summary>
public sealed class SkillCoachView : LoadedPopup
{
    const float CardWidth = 128;
    /// <summary>
    /// Pads the card row and, negated, shifts the scroll view around it. The two uses offset each
    /// other, so they have to change together.
    /// </summary>
    const float SideMargin = Space.Medium + 4;
    const float CountSeconds = 1;

    public readonly Button TrainButton = new("Train")
    {
        Icon = Icon.ChevronDoubleUp,
        Grow = 1,
        Height = Space.MainButton,
    };
    public readonly Button StoreButton = new("Get more", ButtonKind.Gold) { Icon = Icon.Store };

    /// <summary>Explains how many cards the player can use in a season.</summary>
    public readonly IconButton LimitButton = new(Icon.InformationVariant, 40) { TouchMargin = Space.Small };

    readonly Label name = new("", TextStyles.Title) { Shadow = true };
    readonly DisciplineRating stars = new(Discipline.Batting, large: true);
    readonly Counter index = new(TextStyles.Figure, Format.Number);
    readonly PlayerInAction figure = new()
    {
        Width = 230,
        Height = 250,
        PlaysWhenShown = true,
    };
    readonly SkillBar skillBar = new(1.6f) { Grow = 1 };
    readonly Label progress = new("", TextStyles.Note.WithColor(Palette.Text));
    readonly Label limit = new("", TextStyles.Note.WithColor(Palette.Text));
    readonly Heading heading = new("");
    readonly Row cardRow = new()
    {
        Gap = Space.Small,
        Padding = new Inset(SideMargin, Space.Medium),
        Align = Align.Start,
    };
    /// <summary>
    /// Assigned in the constructor because it wraps cardRow, and a field initializer can't refer to
    /// another instance field. The same goes for noCardsPanel.
    /// </summary>
    readonly Node cardScroll;
    readonly Paragraph noCardsNote = new("", TextStyles.Body.WithColor(Palette.Muted)) { MaxLines = 6 };
    readonly Column noCardsPanel;

    public SkillCoachView()
        : base("Train a skill")
    {
        FitsContents = true;
        cardScroll = new ScrollView
        {
            IsHorizontal = true,
            Width = Screen.PageWidth - 2 * Space.Edge,
            Shift = new(-SideMargin, 0),
            Child = cardRow,
        };
        noCardsPanel = new() { Gap = Space.Medium, Children = [noCardsNote, StoreButton] };
    }

    /// <summary>
    /// Evaluated anew at each enumeration from the row's current children, so after Show it yields
    /// the new tiles and none of the replaced ones.
    /// </summary>
    public IEnumerable<CoachCardTile> Cards => cardRow.Children.OfType<CoachCardTile>();

    public Action<CoachCardTile>? CardPressed { get; set; }

    protected override Node BuildContents()
    {
        var playerPanel = new Panel
        {
            Background = (canvas, r) => Rays.PaintGlow(canvas, r.Left + 130, r.MidY, 250, Palette.Gold, Palette.Orange),
            Child = new Row { Gap = Space.Large, Children = [figure, CreateDetails()] },
        };
        // The card list and the panel for having no cards are both part of the column. ShowCards
        // decides which of them is active.
        return new Column
        {
            Gap = Space.Medium,
            Children = [playerPanel, heading, cardScroll, noCardsPanel, new Row { Children = [TrainButton] }],
        };
    }

    Column CreateDetails()
    {
        var indexName = new Label("Skill index", TextStyles.Note.WithColor(Palette.Text));
        var strength = new Row { Gap = Space.Medium, Children = [stars, new Spacer(), indexName, index] };
        var cardLimit = new Row { Gap = Space.Small, Children = [limit, LimitButton] };
        return new()
        {
            Grow = 1,
            Gap = Space.Medium,
            Children = [name, strength, skillBar, new Column { Children = [progress, cardLimit] }],
        };
    }

    /// <param name="cards">The cards that the player can use.</param>
    public void Show(Player player, SkillProgress skill, IReadOnlyCollection<CoachCardDetails> cards)
    {
        var discipline = PlayerSkill.DisciplineOf(skill.SkillKey);
        name.Text = player.GetDisplayName();
        stars.Discipline = discipline;
        stars.Stars = player.StarsFor(discipline);
        // A duration of 0 sets the number without counting. AnimateRise later counts from there to
        // the new value over CountSeconds.
        index.CountTo(player.SkillIndex, 0);
        figure.Show(player);
        skillBar.Show(skill);
        progress.Text = CoachPlan.DescribeProgress(skill);
        limit.Text = $"{skill.CardsUsed} of {skill.MaxCards} cards used this season";
        ShowCards(cards);
        ShowNotes(player, skill);
        // New tiles mean a new selection, so the button goes back to its state for no selected
        // cards. This also replaces the text and price that an earlier Preview may have left.
        ShowCost(cardCount: 0, cost: 0);
    }

    /// <summary>
    /// Replaces the tiles rather than updating them, so any selection or fading of the old ones
    /// goes with them. The number of cards then switches between the list with its button and the
    /// panel that explains why it is empty.
    /// </summary>
    void ShowCards(IReadOnlyCollection<CoachCardDetails> cards)
    {
        cardRow.DestroyChildren();
        foreach (var card in cards)
        {
            var tile = cardRow.Add(new CoachCardTile(card) { Width = CardWidth });
            // Looks up CardPressed at the moment of the press, so a handler that is set after Show
            // still works, and a press without a handler does nothing.
            tile.Pressed = () => CardPressed?.Invoke(tile);
        }
        heading.Active = cards.Count > 0;
        cardScroll.Active = cards.Count > 0;
        // Undoes the lock that AnimateRise puts on the list.
        cardScroll.IgnoresInput = false;
        TrainButton.Active = cards.Count > 0;
        noCardsPanel.Active = cards.Count == 0;
    }

    /// <summary>Names the cards that are listed, and explains why there are none.</summary>
    void ShowNotes(Player player, SkillProgress skill)
    {
        string skillName = PlayerSkill.NameOf(skill.SkillKey);
        // Batting and bowling skills get the player's own style in front of their name, because
        // the text speaks of cards that fit this player. Other disciplines use the bare skill
        // name.
        string cardName = PlayerSkill.DisciplineOf(skill.SkillKey) switch
        {
            Discipline.Batting => $"{player.GetBattingStyleShortForm()} {skillName}",
            Discipline.Bowling => $"{player.GetBowlingStyleShortForm()} {skillName}",
            _ => skillName,
        };
        // Tells apart the two reasons for an empty list: the player could take cards but none are
        // available, or he has reached his limit. The store is only offered in the first case, as
        // more cards wouldn't help in the second.
        bool canUseMore = skill.CanTakeCards;
        heading.Text = $"Available {cardName} cards";
        noCardsNote.Text = canUseMore
            ? $"Sorry, you don't have any {cardName} cards that can be used on this player. "
                + "Earn victory kits by winning league matches to get more cards."
            : $"This player has reached the personal coach card limit for {skillName}.";
        StoreButton.Active = canUseMore;
    }

    /// <param name="planned">The skill as it will be once the selected cards have been used.</param>
    public void Preview(SkillProgress skill, SkillProgress planned, long cost)
    {
        skillBar.Preview(skill, planned);
        progress.Text = CoachPlan.DescribeProgress(planned);
        // The count comes from the planned skill. If the last card is deselected it is 0, and the
        // button asks for cards again.
        ShowCost(planned.CardsPlanned, cost);
    }

    /// <param name="cardCount">The number of selected cards.</param>
    void ShowCost(int cardCount, long cost)
    {
        // With a count of 0 the cost is ignored and no price is shown, so callers can pass any
        // cost then.
        TrainButton.Enabled = cardCount > 0;
        TrainButton.Text = cardCount == 0 ? "Choose cards" : "Train";
        TrainButton.Cost = cardCount == 0 ? null : (Currency.Money, Format.Money(cost));
    }

    /// <summary>Plays the animation after cards have been used. Completes when it has ended.</summary>
    internal async Task AnimateRise(SkillRise rise, Player trained)
    {
        // the cards can be pressed again once the new ones are shown
        TrainButton.Enabled = false;
        cardScroll.IgnoresInput = true;
        // The used tiles only fade out here. They stay in the row, still selected, until the next
        // Show destroys them.
        foreach (var tile in Cards.Where(tile => tile.IsSelected))
        {
            RisingText.ShowAt(figure, $"+{tile.Card.CoachPoints}", Palette.Lime, size: 50);
            tile.FadeTo(0, .2f);
        }
        Sparks.BurstFrom(figure, Palette.Gold, count: 34, speed: 820, size: 20);
        figure.PlayAction();

        index.CountTo(trained.SkillIndex, CountSeconds);
        float newStars = trained.StarsFor(PlayerSkill.DisciplineOf(rise.Key));
        // The stars shown now are the starting value, so this relies on Show having set them
        // before the training.
        stars.Animate("Stars", stars.Stars, newStars, CountSeconds, value => stars.Stars = value);
        // Preview may have left the bar at the planned state, so it is first set back to the level
        // and progress before the training. Otherwise the rise would start from its own end.
        skillBar.Show(skillBar.Skill, rise.LevelBefore, rise.ProgressBefore);
        // Without a new level the list is empty and the bar just moves to the new progress. Only
        // this call is awaited, so the task completes with the bar and not with the counting index
        // or stars.
        await skillBar.FillLevels(rise.HasNewLevel ? [rise.Level] : [], rise.Progress);
    }
}
