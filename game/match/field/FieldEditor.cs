namespace Vantrel.Game;

/// <summary>
/// Lets the manager place the fielders on rings on the grass. A fielder who is dragged onto another one swaps places
/// with him. The arrow keys move the selected fielder from ring to ring.
/// </summary>
sealed class FieldEditor : Node
{
    const float TouchRadius = 62;
    const float MoveSeconds = .18f;
    const float RingRadius = 21;

    /// <summary>The distance at which a ring becomes the target of a dragged fielder.</summary>
    const float SnapDistance = 44;

    readonly Ground ground;
    readonly bool isPowerplay;
    readonly int? favouriteSector;
    readonly Dictionary<GroundPerson, FieldPosition> positions = [];
    readonly Dictionary<GroundPerson, Player> players = [];
    GroundPerson? dragged;
    SKPoint grabOffset;

    /// <summary>
    /// The last ring that the dragged fielder has reached. He will stand there, wherever the manager lets go. Null if
    /// he hasn't reached one.
    /// </summary>
    FieldPosition? target;

    /// <param name="fielders">The fielders, each with the initial position.</param>
    /// <param name="favouriteSector">The <see cref="Sector"/> into which the batsman likes to hit.</param>
    public FieldEditor(
        Ground ground,
        IReadOnlyList<(Player Player, FieldPosition Position)> fielders,
        bool powerplay,
        int? favouriteSector = null
    )
    {
        this.ground = ground;
        isPowerplay = powerplay;
        this.favouriteSector = favouriteSector;
        BlocksPointer = true;
        var freePersons = ground.Persons.Where(person => person.Role == GroundRole.Fielder).ToList();
        foreach (var (player, position) in fielders)
        {
            var person = freePersons.MinBy(person => SKPoint.Distance(person.Home, position.Spot))!;
            freePersons.Remove(person);
            PlaceFielder(person, position);
            AssignPlayer(person, player);
        }
        Selected = positions.Keys.First();
        ground.Add(this, at: 1);
    }

    /// <summary>The selected fielder, whose name and position are shown.</summary>
    public GroundPerson Selected { get; private set; }

    public Player? Player => players.GetValueOrDefault(Selected);
    public FieldPosition Position => target ?? positions[Selected];
    public int OutsideCount => positions.Values.Count(position => !position.IsInside);
    public IReadOnlyList<FieldPosition> Positions => [.. positions.Values];

    /// <summary>The ID of each player's position, by the player's ID.</summary>
    public Dictionary<int, int> Field =>
        players.ToDictionary(player => player.Value.Id, player => positions[player.Key].Id);

    /// <summary>
    /// Raised when another fielder is selected, or when the selected one moves or is dragged to another position.
    /// </summary>
    public event Action? Changed;

    /// <summary>Called with the reason when a fielder can't be moved to a position.</summary>
    public Action<string>? MoveRefused { get; set; }

    /// <summary>Puts another player in the position of a fielder who is about to bowl.</summary>
    public void Replace(Player bowler, Player fielder)
    {
        if (players.FirstOrDefault(player => player.Value == bowler).Key is not { } person)
            return;
        AssignPlayer(person, fielder);
        RaiseChanged();
    }

    void AssignPlayer(GroundPerson person, Player player)
    {
        players[person] = player;
        person.Label = player.UniqueLastName;
        person.Appearance = person.Appearance with
        {
            Person = Person.Create(player.Id, player.Age, player.GetComplexion()),
        };
    }

    /// <summary>Puts a fielder in a position, with an animation if he is visible.</summary>
    void PlaceFielder(GroundPerson person, FieldPosition position)
    {
        positions[person] = position;
        person.Home = position.Spot;
        person.Stride = null;
        var from = person.Spot;
        bool isVisible = ground.Screen != null;
        if (!isVisible || from == position.Spot)
        {
            person.Spot = position.Spot;
            return;
        }
        person
            .Animate("Spot", from: 0, to: 1, MoveSeconds, progress =>
                person.Spot = Geometry.Lerp(from, position.Spot, progress)
            )
            .Then(() => person.FaceTowards(FieldersOnGround.Wicket));
    }

    GroundPerson? FielderAt(FieldPosition position) => positions.FirstOrDefault(place => place.Value == position).Key;

    /// <summary>Returns the fielder at a point of the page, or null if there is none nearby.</summary>
    GroundPerson? FindFielder(SKPoint at)
    {
        var nearest = positions.Keys.MinBy(DistanceTo);
        return nearest != null && DistanceTo(nearest) < TouchRadius ? nearest : null;

        float DistanceTo(GroundPerson person)
        {
            SKPoint middleOfBody = ground.ToPoint(person.Spot) - new SKPoint(0, 22);
            return SKPoint.Distance(middleOfBody, at);
        }
    }

    void Select(GroundPerson person)
    {
        Selected = person;
        RaiseChanged();
    }

    void RaiseChanged()
    {
        Invalidate();
        Changed?.Invoke();
    }

    /// <summary>
    /// Moves a fielder to a position. If another fielder stands there, the two swap places. In a powerplay, only a few
    /// fielders may leave the circle.
    /// </summary>
    void MoveFielder(GroundPerson person, FieldPosition to)
    {
        var from = positions[person];
        var other = FielderAt(to);
        bool swaps = other != null && other != person;
        bool leavesCircle = from.IsInside && !to.IsInside;
        bool isOutsideFull = isPowerplay && OutsideCount >= Match.MaxOutsideInPowerplay;
        if (swaps)
            PlaceFielder(other!, from);
        else if (leavesCircle && isOutsideFull)
        {
            MoveRefused?.Invoke(
                $"You can't have more than {Match.MaxOutsideInPowerplay} fielders outside the circle during a powerplay"
            );
            to = from;
        }
        PlaceFielder(person, to);
        RaiseChanged();
    }

    protected override bool OnTap(SKPoint at)
    {
        if (FindFielder(at) is { } fielder)
            Select(fielder);
        return true;
    }

    protected override bool CanDrag(SKPoint moved) => true;

    protected override void OnDragStart(SKPoint at)
    {
        dragged = FindFielder(at);
        if (dragged == null)
            return;
        Select(dragged);
        grabOffset = ground.ToPoint(dragged.Spot) - at;
        dragged.ScaleTo(1.25f, MoveSeconds);
    }

    protected override void OnDrag(SKPoint at, SKPoint by)
    {
        if (dragged == null)
            return;
        SKPoint point = at + grabOffset;
        dragged.Spot = ground.ToSpot(point);
        var nearest = FieldPosition.FindNearest(dragged.Spot);
        bool isOnRing = SKPoint.Distance(ground.ToPoint(nearest.Spot), point) <= SnapDistance;
        if (!isOnRing || nearest == target)
            return;
        target = nearest;
        RaiseChanged();
    }

    protected override void OnDragEnd(SKPoint at, SKPoint speed) => EndDrag();

    /// <summary>
    /// Ends a drag, and moves the fielder to the last ring that he has reached. Also called by the page, because the
    /// over may start during a drag.
    /// </summary>
    public void EndDrag()
    {
        if (dragged is not { } person)
            return;
        var to = target ?? positions[person];
        dragged = null;
        target = null;
        person.ScaleTo(1, MoveSeconds);
        MoveFielder(person, to);
    }

    /// <summary>Restores the size of a fielder who is still being dragged when the over starts.</summary>
    protected override void OnDestroy() => dragged?.ScaleTo(1, MoveSeconds);

    /// <summary>Moves the selected fielder to the nearest ring in a direction.</summary>
    public void MoveSelected(SKPoint direction)
    {
        var from = positions[Selected].Spot;
        var to = FieldPosition.All.Where(position => DistanceAhead(position) > .05f).MinBy(GetWeightedDistance);
        if (to != null)
            MoveFielder(Selected, to);

        float DistanceAhead(FieldPosition position) =>
            (position.Spot.X - from.X) * direction.X + (position.Spot.Y - from.Y) * direction.Y;

        // a ring to the side counts as farther away than one straight ahead
        float GetWeightedDistance(FieldPosition position)
        {
            float distance = SKPoint.Distance(position.Spot, from);
            return distance / (.3f + DistanceAhead(position) / distance);
        }
    }

    public void SelectNext()
    {
        List<GroundPerson> persons = [.. positions.Keys];
        int nextIndex = (persons.IndexOf(Selected) + 1) % persons.Count;
        Select(persons[nextIndex]);
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (favouriteSector is { } sector)
            DrawFavouriteSector(canvas, sector);
        foreach (var position in FieldPosition.All)
            DrawRing(canvas, position);
        if (dragged != null && target != null)
            DrawMove(canvas, positions[dragged], target);
    }

    void DrawFavouriteSector(SKCanvas canvas, int sector)
    {
        using var outline = Sector.CreateOutline(ground, sector);
        canvas.DrawShape(outline, Palette.Gold.WithOpacity(.25f));
        canvas.DrawShape(outline, Palette.Gold.WithOpacity(.8f), stroke: 3);
    }

    /// <summary>
    /// Draws the ring of a position, as an oval because the ground is seen from above at an angle. The selected
    /// fielder's ring glows, and free rings are darker than those with a fielder.
    /// </summary>
    void DrawRing(SKCanvas canvas, FieldPosition position)
    {
        const float RadiusY = RingRadius * .68f;
        var center = ground.ToPoint(position.Spot);
        var fielder = FielderAt(position);
        // one fielder is always selected, so a free ring never is
        bool isSelected = fielder == Selected && target == null;
        bool isHighlighted = isSelected || position == target;
        if (isHighlighted)
            DrawGlow(canvas, center);
        var (fillColor, lineColor) = GetRingColors(isHighlighted, isFree: fielder == null);
        canvas.DrawOval(center.X, center.Y, RingRadius, RadiusY, fillColor);
        using var line = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = isHighlighted ? 4 : 2.5f,
            Color = lineColor,
        };
        canvas.DrawOval(center.X, center.Y, RingRadius, RadiusY, line);
    }

    static void DrawGlow(SKCanvas canvas, SKPoint center)
    {
        var glow = Fill.Radial(
            Palette.Lime.WithOpacity(.8f),
            Palette.Lime.WithOpacity(.2f),
            Palette.Lime.WithOpacity(0)
        );
        canvas.DrawOval(center.X, center.Y, RingRadius * 2.1f, RingRadius * 1.5f, glow);
    }

    static (SKColor Fill, SKColor Line) GetRingColors(bool isHighlighted, bool isFree)
    {
        if (isHighlighted)
            return (Palette.Lime.WithOpacity(.5f), Palette.LimeLight);
        return isFree
            ? (Palette.Night.WithOpacity(.16f), SKColors.White.WithOpacity(.6f))
            : (SKColors.White.WithOpacity(.12f), SKColors.White.WithOpacity(.3f));
    }

    /// <summary>Draws a dashed line from a fielder's old position to the one that he is dragged to.</summary>
    void DrawMove(SKCanvas canvas, FieldPosition from, FieldPosition to)
    {
        using var dashes = SKPathEffect.CreateDash([10, 10], 0);
        using var line = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = 4,
            Color = Palette.LimeLight,
            PathEffect = dashes,
        };
        canvas.DrawLine(ground.ToPoint(from.Spot), ground.ToPoint(to.Spot), line);
    }
}
