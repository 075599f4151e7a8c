namespace Vantrel.Game;

/// <summary>Shows a skill of a player, the cards that improve it, and a preview of their effect.</summary>
public sealed class SkillCoachView : LoadedPopup
{
    const float CardWide = 128, Side = Space.Medium + 4, Counting = 1;

    public readonly Button TrainButton = new("Train") { Icon = Icon.ChevronDoubleUp, Grow = 1, Height = Space.MainButton };
    public readonly Button StoreButton = new("Get more", ButtonKind.Gold) { Icon = Icon.Store };

    /// <summary>Explains how many cards the player can use in a season.</summary>
    public readonly IconButton LimitButton = new(Icon.InformationVariant, 40) { TouchReach = Space.Small };

    readonly Label name = new("", Letter.Title) { Shadow = true };
    readonly CraftFigure stars = new(Craft.Batting, large: true);
    readonly Counter index = new(Letter.Figure, Format.Number);
    readonly PlayerInAction figure = new() { Width = 230, Height = 250, Greets = true };
    readonly SkillBar bar = new(1.6f) { Grow = 1 };
    readonly Label way = new("", Letter.Note.In(Palette.Text)), limit = new("", Letter.Note.In(Palette.Text));
    readonly Heading heading = new("");
    readonly Row hand = new() { Gap = Space.Small, Padding = new Inset(Side, Space.Medium), Cross = Cross.Start };
    readonly Node strip;
    readonly Paragraph advice = new("", Letter.Body.In(Palette.Quiet)) { Lines = 6 };
    readonly Column none;

    public SkillCoachView() : base("Train a skill")
    {
        Low = true;
        strip = new Scroll { Across = true, Width = Screen.PageWidth - 2 * Space.Edge, Shift = new(-Side, 0), Child = hand };
        none = new() { Gap = Space.Medium, Children = [advice, StoreButton] };
    }

    public IEnumerable<CoachCardTile> Cards => hand.Children.OfType<CoachCardTile>();

    /// <summary>Called when a card is pressed.</summary>
    public Action<CoachCardTile>? Chosen { get; set; }

    protected override Node BuildContents() => new Column
    {
        Gap = Space.Medium,
        Children =
        [
            new Panel
            {
                Scene = (canvas, r) => Rays.Glow(canvas, r.Left + 130, r.MidY, 250, Palette.Gold, Palette.Orange),
                Child = new Row
                {
                    Gap = Space.Large,
                    Children =
                    [
                        figure,
                        new Column
                        {
                            Grow = 1,
                            Gap = Space.Medium,
                            Children =
                            [
                                name,
                                new Row { Gap = Space.Medium, Children = [stars, new Spacer(), new Label("Skill index", Letter.Note.In(Palette.Text)), index] },
                                bar, new Column { Children = [way, new Row { Gap = Space.Small, Children = [limit, LimitButton] }] },
                            ],
                        },
                    ],
                },
            },
            heading, strip, none, new Row { Children = [TrainButton] },
        ],
    };

    /// <param name="cards">The cards that the player can use.</param>
    public void Show(Player player, PlayerSkillLevelData skill, IReadOnlyCollection<PersonalCoachCardDetailsData> cards)
    {
        var craft = PlayerSkill.CraftOf(skill.SkillName);
        string skillName = PlayerSkill.NameOf(skill.SkillName), kind = craft switch
        {
            Craft.Batting => player.GetBattingStyleShortForm() + " ",
            Craft.Bowling => player.GetBowlingStyleShortForm() + " ",
            _ => "",
        };
        (name.Text, stars.Craft, stars.Stars) = (player.GetDisplayName(), craft, player.StarsFor(craft));
        index.CountTo(player.SkillIndex, 0);
        figure.Show(player);
        bar.Show(skill);
        way.Text = CoachPlan.WayOf(skill);
        limit.Text = $"{skill.PccUsage} of {skill.PccLimit} cards used this season";
        heading.Text = $"Available '{kind}{skillName}' cards";
        advice.Text = skill.PccUsage < skill.PccLimit
            ? $"Sorry, you don't have any {kind}{skillName} cards that can be used on this player. "
                + "Earn Victory Kits by winning League Matches to get more cards."
            : $"This player has reached the personal coach card usage limit for {skillName}.";
        hand.DestroyChildren();
        foreach (var card in cards)
        {
            var tile = hand.Add(new CoachCardTile(card) { Width = CardWide });
            tile.Pressed = () => Chosen?.Invoke(tile);
        }
        (heading.Active, strip.Active, TrainButton.Active, none.Active) = (cards.Count > 0, cards.Count > 0, cards.Count > 0, cards.Count == 0);
        (StoreButton.Active, strip.Untouchable) = (skill.PccUsage < skill.PccLimit, false);
        ShowCost(0, 0);
    }

    /// <param name="planned">The skill as it will be after the selected cards.</param>
    public void Preview(PlayerSkillLevelData skill, PlayerSkillLevelData planned, long cost)
    {
        bar.Preview(skill, planned);
        way.Text = CoachPlan.WayOf(planned);
        ShowCost(planned.NumberOfCardsAddedInCurrentSkill, cost);
    }

    void ShowCost(int cards, long cost)
    {
        TrainButton.Enabled = cards > 0;
        TrainButton.Text = cards == 0 ? "Choose cards" : "Train";
        TrainButton.Cost = cards == 0 ? null : (Currency.Money, Format.Money(cost));
    }

    /// <summary>Plays the animation after cards have been used. Completes when it has ended.</summary>
    internal async Task Rise(SkillRise rise, Player trained)
    {
        (TrainButton.Enabled, strip.Untouchable) = (false, true);
        foreach (var card in Cards.Where(card => card.Chosen))
        {
            Rising.From(figure, $"+{card.Card.CoachPoints}", Palette.Lime, 50);
            card.FadeTo(0, .2f);
        }
        Sparks.From(figure, Palette.Gold, 34, 820, 20);
        figure.Act();
        index.CountTo(trained.SkillIndex, Counting);
        stars.Change("Stars", stars.Stars, trained.StarsFor(PlayerSkill.CraftOf(rise.Key)), Counting, value => stars.Stars = value);
        bar.Show(bar.Skill, rise.LevelBefore, rise.Had);
        await bar.Climb(rise.IsHigher ? [rise.Level] : [], rise.Has);
    }
}
