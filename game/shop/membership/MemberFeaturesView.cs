namespace Vantrel.Game;

/// <summary>
/// Explains the benefits of membership in chapters. Opens at the feature that made the manager come to the page.
/// </summary>
public sealed class MemberFeaturesView : PageView
{
    const int MinShownMembers = 3;

    public readonly Button JoinButton = new("Become a member")
    {
        Icon = Icon.Crown,
        Grow = 1,
        Height = Space.MainButton,
    };

    readonly Column groups = new() { Gap = 12 };
    readonly DrawnNode card;
    readonly Paragraph membersAround = new("", TextStyles.SmallName) { Grow = 1 };
    readonly Row membersAroundRow;
    readonly ScrollView list;
    string name = "";
    string caption = "";

    public MemberFeaturesView()
    {
        Currencies = [];
        HasFooter = true;
        card = new((canvas, r) => MemberCard.Draw(canvas, r.MidX, r.MidY, 292, name, caption, turn: -5))
        {
            Width = 300,
            Height = 206,
            IsCached = true,
            Bleed = 40,
        };
        membersAroundRow = new Row
        {
            Active = false,
            Gap = Space.Small,
            Children = [new IconView(Icon.AccountGroup, Palette.Gold, 30), membersAround],
        };
        foreach (var chapter in MemberFeatureGroup.All)
            groups.Add(new FeatureGroupPanel(chapter));
        list = Page.Scrollable(new Column { Gap = 12, Children = [CreateHeader(), groups] });
    }

    GroundPanel CreateHeader() =>
        new()
        {
            Shade = .7f,
            PicturePosition = .3f,
            Padding = new Inset(Space.Large, Space.Medium),
            Background = (canvas, r) =>
                canvas.Disc(
                    r.Right - 160,
                    r.MidY - 20,
                    260,
                    Fill.Radial(Palette.Gold.Opacity(.6f), Palette.Gold.Opacity(0))
                ),
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Children =
                    [
                        new Column
                        {
                            Grow = 1,
                            Gap = Space.Small,
                            Children =
                            [
                                new Headline("The club for those in the know", TextStyles.Title) { MaxLines = 4 },
                            ],
                        },
                        card,
                    ],
                },
                membersAroundRow,
            ],
        };

    /// <summary>Shows whether the manager is a member, and for how many more days.</summary>
    public void ShowTerm(CurrentUserData manager)
    {
        name = manager.UserName;
        caption = MembershipSection.TermOf(manager);
        JoinButton.Text = manager.IsMember ? "Renew Corvalant" : "Become a member";
        card.Invalidate();
    }

    protected override Node Build() => new Column { Children = [Page.Body(list), Page.Footer(JoinButton)] };

    /// <param name="scrollArea">The number of the chapter to open; 0 for none.</param>
    /// <param name="feature">The key of the feature that made the manager come to the page; empty for none.</param>
    public void Show(CurrentUserData manager, int scrollArea = 0, string feature = "")
    {
        ShowTerm(manager);
        foreach (FeatureGroupPanel chapter in groups.Children)
        {
            chapter.Active = chapter.Group.Id != MemberFeatureGroup.Gym || manager.IsNewcomer;
            bool isWanted =
                scrollArea > 0 && chapter.Group.Id == scrollArea
                || chapter.Group.Features.Any(one => one.Keys.Contains(feature));
            chapter.SetOpen(isWanted, feature);
        }
        // move the requested chapter to the top, and show it even if it is normally hidden from this manager
        if (groups.Children.OfType<FeatureGroupPanel>().FirstOrDefault(chapter => chapter.IsOpen) is { } wanted)
        {
            wanted.Active = true;
            wanted.ChildIndex = 0;
        }
    }

    /// <summary>
    /// Shows how many managers in the same league and alliance, and how many of the manager's friends, are members.
    /// </summary>
    public void Show(MembersAroundData figures)
    {
        var circles = new[]
        {
            (figures.InLeague, "in your league"),
            (figures.InAlliance, "in your alliance"),
            (figures.AmongFriends, "friends"),
        }
            .Where(place => place.Item1 >= MinShownMembers)
            .Select(place => $"{place.Item1} {place.Item2}")
            .ToList();
        membersAroundRow.Active = circles.Count > 0;
        membersAround.Text = "Members: " + string.Join(", ", circles);
    }
}

/// <summary>A chapter on the benefits of membership. Pressing it shows or hides the details.</summary>
sealed class FeatureGroupPanel : PressableArea
{
    const float HeaderHeight = 112;

    readonly Column features = new() { Gap = 4, Active = false };
    readonly IconView arrow = new(Icon.ChevronDown, Palette.Muted, 34);

    public FeatureGroupPanel(MemberFeatureGroup chapter)
    {
        Group = chapter;
        Corner = Space.Corner;
        Add(
            new Panel
            {
                Gap = 0,
                Padding = new Inset(Space.Medium, 0),
                Background = (canvas, r) =>
                {
                    var place = new SKRect(r.Right - 230, r.Top + 8, r.Right - 70, r.Top + HeaderHeight - 4);
                    canvas.Disc(
                        place.MidX,
                        place.MidY,
                        130,
                        Fill.Radial(chapter.Color.Opacity(.7f), chapter.Color.Opacity(0))
                    );
                    chapter.Draw(canvas, place, this.OwnShirt());
                },
                Children =
                [
                    new Row
                    {
                        Height = HeaderHeight,
                        Gap = Space.Medium,
                        Children =
                        [
                            new IconBadge(chapter.Icon, chapter.Color, 60),
                            new Column
                            {
                                Grow = 1,
                                Gap = 2,
                                Padding = new Inset(0, 0, 170, 0),
                                Children =
                                [
                                    new Label(chapter.Name, TextStyles.Heading) { Shadow = true },
                                    new Label(chapter.About, TextStyles.Note.In(Palette.Text)),
                                ],
                            },
                            arrow,
                        ],
                    },
                    features,
                ],
            }
        );
        Pressed = () =>
        {
            SetOpen(!IsOpen, "");
            if (IsOpen)
                ScrollIntoView();
        };
    }

    public MemberFeatureGroup Group { get; }

    public bool IsOpen { get; private set; }

    public void SetOpen(bool open, string highlightedKey)
    {
        IsOpen = open;
        features.Active = open;
        arrow.Icon = open ? Icon.ChevronUp : Icon.ChevronDown;
        features.DestroyChildren();
        if (!open)
            return;
        foreach (var feature in Group.Features)
            features.Add(
                new ListRow
                {
                    Height = 66,
                    IsHighlighted = feature.Keys.Contains(highlightedKey),
                    Children =
                    [
                        new IconView(feature.Icon, Palette.Gold, 32),
                        new Paragraph(feature.Text, TextStyles.SmallName.Sized(20)) { Grow = 1, MaxLines = 2 },
                    ],
                }
            );
        features.Add(new Node { Height = Space.Small });
    }
}
