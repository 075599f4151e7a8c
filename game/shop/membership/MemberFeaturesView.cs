namespace Vantrel.Game;

/// <summary>
/// Explains the benefits of membership in groups. Opens at the feature that made the manager come to the page.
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
        foreach (var group in MemberFeatureGroup.All)
            groups.Add(new FeatureGroupPanel(group));
        list = Page.Scrollable(new Column { Gap = 12, Children = [CreateHeader(), groups] });
    }

    GroundPanel CreateHeader()
    {
        var texts = new Column
        {
            Grow = 1,
            Gap = Space.Small,
            Children = [new Headline("The club for those in the know", TextStyles.Title) { MaxLines = 4 }],
        };
        return new()
        {
            Shade = .7f,
            PicturePosition = .3f,
            Padding = new Inset(Space.Large, Space.Medium),
            Background = DrawCardLight,
            Children = [new Row { Gap = Space.Medium, Children = [texts, card] }, membersAroundRow],
        };
    }

    /// <summary>Draws a golden light behind the membership card.</summary>
    static void DrawCardLight(SKCanvas canvas, SKRect area)
    {
        var light = Fill.Radial(Palette.Gold.WithOpacity(.6f), Palette.Gold.WithOpacity(0));
        canvas.DrawDisc(area.Right - 160, area.MidY - 20, 260, light);
    }

    /// <summary>Shows whether the manager is a member, and for how many more days.</summary>
    public void ShowTerm(CurrentUserData manager)
    {
        name = manager.UserName;
        caption = MembershipSection.TermOf(manager);
        JoinButton.Text = manager.IsMember ? "Renew Corvalant" : "Become a member";
        card.Invalidate();
    }

    protected override Node Build() => new Column { Children = [Page.Body(list), Page.Footer(JoinButton)] };

    /// <param name="groupId">The number of the group to open; 0 for none.</param>
    /// <param name="feature">The key of the feature that made the manager come to the page; empty for none.</param>
    public void Show(CurrentUserData manager, int groupId = 0, string feature = "")
    {
        ShowTerm(manager);
        var panels = groups.Children.OfType<FeatureGroupPanel>().ToList();
        foreach (var panel in panels)
        {
            panel.Active = panel.Group.Id != MemberFeatureGroup.Gym || manager.IsNewcomer;
            bool isRequested = groupId > 0 && panel.Group.Id == groupId;
            bool hasFeature = panel.Group.Features.Any(listed => listed.Keys.Contains(feature));
            panel.SetOpen(isRequested || hasFeature, feature);
        }
        // move the open group to the top, and show it even if it is normally hidden from this manager
        var openPanel = panels.Find(panel => panel.IsOpen);
        if (openPanel != null)
        {
            openPanel.Active = true;
            openPanel.ChildIndex = 0;
        }
    }

    /// <summary>
    /// Shows how many managers in the same league and alliance, and how many of the manager's friends, are members.
    /// </summary>
    public void Show(MembersAroundData figures)
    {
        var counts = new List<string>();
        AddCount(figures.InLeague, "in your league");
        AddCount(figures.InAlliance, "in your alliance");
        AddCount(figures.AmongFriends, "friends");
        membersAroundRow.Active = counts.Count > 0;
        membersAround.Text = "Members: " + string.Join(", ", counts);

        void AddCount(int members, string circle)
        {
            if (members >= MinShownMembers)
                counts.Add($"{members} {circle}");
        }
    }
}

/// <summary>A group of benefits of membership. Pressing it shows or hides the details.</summary>
sealed class FeatureGroupPanel : PressableArea
{
    const float HeaderHeight = 112;

    readonly Column features = new() { Gap = 4, Active = false };
    readonly IconView arrow = new(Icon.ChevronDown, Palette.Muted, 34);

    public FeatureGroupPanel(MemberFeatureGroup group)
    {
        Group = group;
        Corner = Space.Corner;
        var texts = new Column
        {
            Grow = 1,
            Gap = 2,
            // leaves room for the picture
            Padding = new Inset(0, 0, 170, 0),
            Children =
            [
                new Label(group.Name, TextStyles.Heading) { Shadow = true },
                new Label(group.About, TextStyles.Note.WithColor(Palette.Text)),
            ],
        };
        var header = new Row
        {
            Height = HeaderHeight,
            Gap = Space.Medium,
            Children = [new IconBadge(group.Icon, group.Color, 60), texts, arrow],
        };
        Add(
            new Panel
            {
                Gap = 0,
                Padding = new Inset(Space.Medium, 0),
                Background = DrawPicture,
                Children = [header, features],
            }
        );
        Pressed = ToggleOpen;
    }

    public MemberFeatureGroup Group { get; }

    public bool IsOpen { get; private set; }

    void ToggleOpen()
    {
        SetOpen(!IsOpen);
        if (IsOpen)
            ScrollIntoView();
    }

    void DrawPicture(SKCanvas canvas, SKRect r)
    {
        var area = new SKRect(r.Right - 230, r.Top + 8, r.Right - 70, r.Top + HeaderHeight - 4);
        var glow = Fill.Radial(Group.Color.WithOpacity(.7f), Group.Color.WithOpacity(0));
        canvas.DrawDisc(area.MidX, area.MidY, 130, glow);
        Group.Draw(canvas, area, this.GetOwnShirt());
    }

    /// <param name="highlightedKey">The key of the feature to highlight; empty for none.</param>
    public void SetOpen(bool isOpen, string highlightedKey = "")
    {
        IsOpen = isOpen;
        features.Active = isOpen;
        arrow.Icon = isOpen ? Icon.ChevronUp : Icon.ChevronDown;
        features.DestroyChildren();
        if (isOpen)
            ShowFeatures(highlightedKey);
    }

    void ShowFeatures(string highlightedKey)
    {
        foreach (var feature in Group.Features)
        {
            var text = new Paragraph(feature.Text, TextStyles.SmallName.WithSize(20)) { Grow = 1, MaxLines = 2 };
            features.Add(
                new ListRow
                {
                    Height = 66,
                    IsHighlighted = feature.Keys.Contains(highlightedKey),
                    Children = [new IconView(feature.Icon, Palette.Gold, 32), text],
                }
            );
        }
        features.Add(new Node { Height = Space.Small });
    }
}
