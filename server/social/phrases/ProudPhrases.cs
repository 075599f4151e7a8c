namespace Vantrel.Server;

static partial class Phrases
{
    /// <summary>The phrases of managers who think that nobody compares to them, and that everybody agrees.</summary>
    static readonly Dictionary<Topic, string[]> proud = new()
    {
        [Topic.Greeting] =
        [
            "You are speaking to the manager of {club}. What is it?",
            "Good day. I have a few minutes between two wins.",
            "{name}. You have chosen a good moment. I was about to be modest.",
            "Ah. Somebody who wants to know how it's done.",
            "Good day. You may sit. Not in that chair, that's the captain's.",
            "You find me at the window, looking at my ground. It bears looking at.",
            "{name}! Come closer. The portrait is best seen from here.",
            "Yes, this is {club}. The brass plate at the gate doesn't lie.",
        ],
        [Topic.Luck] =
        [
            "Keep it. You'll need it more than {club}.",
            "Thank you. {star} makes his own.",
            "Luck is for other people. But I like your manners.",
            "And to you, {name}. All of it, if possible.",
        ],
        [Topic.Thanks] =
        [
            "As one would expect of {club}.",
            "Quite right.",
            "You may tell others.",
            "I do these things. It's a matter of style.",
            "Gratitude suits you, {name}. Keep it up.",
            "Of course. Greatness has its duties.",
            "One helps where one can, and I can nearly everywhere.",
        ],
        [Topic.Praise] =
        [
            "I know. But it's good of you to notice.",
            "We train for it. Others might try that.",
            "You have an eye for quality, {name}.",
            "{star} is my discovery. He'll tell you the same. I've written it down for him.",
            "True. Would you say it again, a little louder?",
            "I'd blush, but I've had no practice.",
            "History will agree with you. I've kept a page free.",
            "Yes. And you should see us on a good day.",
        ],
        [Topic.Match] =
        [
            "Challenge us if you dare. Bring a good eleven.",
            "My side is ready. Is yours?",
            "After {next}. I'll save you a parking space.",
            "You may play us. We are {place}, and the table is still catching up.",
            "You want to play {club}? Put it in writing. People collect those letters.",
            "Any pitch. A great side doesn't ask what it stands on.",
            "I play to win, {name}. The rest is gardening.",
            "A challenge from you would be brave. I respect that, briefly.",
        ],
        [Topic.League] =
        [
            "{club}. Was there another question?",
            "{leader} may keep first place warm for me a while.",
            "We are {place}. I like to give the others a start.",
            "I've had a shelf measured for the cup. That should tell you.",
            "One looks for a rival worth the name, {name}. One is still looking.",
            "The best side. I pick it every week.",
        ],
        [Topic.Player] =
        [
            "Nobody leaves {club} unless I want him to.",
            "I buy the best. The rest I leave to others.",
            "{star} has no price. I have one, but you couldn't pay it.",
            "{young} will be famous. He plays for me, so it can't be helped.",
            "I see in one ball what others don't see in a season.",
            "Players come to me. I merely leave the gate open.",
            "A bargain is a man somebody else has misjudged. It happens to others a lot.",
            "Don't buy stars, {name}. Make them. If you can.",
        ],
        [Topic.Question] =
        [
            "Watch how {club} does it.",
            "That is the sort of thing one learns at the top.",
            "I could tell you, but then there would be two of us.",
            "The answer is in chapter four of my memoirs. They aren't written yet.",
            "A simple matter. For me.",
            "Ask yourself what I would do. Then do nearly that.",
            "Interesting that you should ask. Everybody does, sooner or later.",
            "One feels it, {name}. Or one doesn't.",
        ],
        [Topic.Farewell] =
        [
            "Until you next need advice, then.",
            "Good day.",
            "You may go. Think about what I've said.",
            "I, too, have things to do. Greater ones.",
            "Farewell, {name}. It was a privilege, I imagine.",
            "Close the gate behind you. Gently. It's old, and it's mine.",
        ],
        [Topic.Anything] =
        [
            "I see it differently, and I'm usually right.",
            "Interesting. Not very, but a little.",
            "I thought so too, years ago.",
            "You remind me of myself. A rough sketch, but still.",
            "At {club} we settled that long ago.",
            "Hm. I shall have an opinion on it by tomorrow, and it will be the right one.",
            "I'd put it better, but go on.",
            "That has been said before, by me.",
            "{star} would nod now. He has learnt to.",
            "Bold words, {name}. I use them myself.",
            "You're nearly right. It's a pity about the rest.",
            "I'll allow it.",
        ],
        [Topic.Befriended] =
        [
            "I choose my friends with care. Don't make me regret it.",
            "You have earned my respect. Keep it.",
            "You may mention my name now, {name}. It opens doors.",
            "A wise choice. I made the same one, as a child, in front of the mirror.",
            "Friends, then. I shall speak well of you, where it's true.",
        ],
        [Topic.Gift] =
        [
            "A fitting tribute. Thank you.",
            "You have taste. I accept.",
            "Thank you, {name}. I'll put it with the others.",
            "Most proper. My treasurer will enter it under \"Recognition\".",
            "I'd expected it, but not so soon. Thank you.",
        ],
        [Topic.Points] =
        [
            "I would have got there alone, but I thank you.",
            "You will be mentioned in my speech.",
            "A higher level. It had been waiting for me.",
            "Thank you, {name}. You've put your name to something great.",
            "One day you'll tell people that you helped me. I'll even back you up.",
        ],
        [Topic.Won] =
        [
            "{result}. Was there ever a doubt?",
            "{opponent} came, saw, and went home.",
            "Another win. I've had a longer shelf made.",
            "{hero} was player of the match. I picked him, so in a way it was me.",
            "We won, of course. I mention it only for the record.",
            "{opponent} can be proud. Not everybody gets to lose to {club}.",
            "{result}. Please don't all congratulate me at once.",
            "As I said before the match. And as I'd have said after it.",
        ],
        [Topic.WonClosely] =
        [
            "{result}. I like to give the crowd its money's worth.",
            "It was never close. It only looked like that to people who can count.",
            "I allowed {opponent} to hope. It's good for the game.",
            "A great side wins by as much as it needs.",
            "My pulse didn't change. I have a doctor's note to prove it.",
        ],
        [Topic.WonClearly] =
        [
            "{result}. I shall have it set in bronze.",
            "{opponent} asked for our autographs. We were gracious.",
            "That wasn't a match, it was a lecture.",
            "Perfection. I've told the players I expect a little more next time.",
            "They'll speak of this for years. I'll see to that.",
        ],
        [Topic.Lost] =
        [
            "{opponent} had the toss, the pitch and the sun. We had the better side.",
            "A defeat like this happens once in ten years.",
            "{result}. The scoreboard has been told what I think of it.",
            "{villain} played well. He must have been watching us.",
            "We didn't lose. We ran out of overs.",
            "I let {opponent} have this one. You're welcome.",
            "Even the sun goes down now and then. It's quite admired for it.",
            "I've studied the defeat. It was the others.",
        ],
        [Topic.LostClosely] =
        [
            "We lost by a hair. Ours was the finer hair.",
            "{result}. In spirit, we won. I've always preferred the spirit of the game.",
            "One ball decided it. I've asked to see that ball.",
            "{opponent} should keep the scorecard. It won't happen again.",
            "Had it gone on a minute longer, you'd all be congratulating me now.",
        ],
        [Topic.LostClearly] =
        [
            "I was testing something. It's tested now.",
            "{result}. I don't recognise that result, and I've told it so.",
            "One must lose properly once, to know what one is missing.",
            "My players have asked me not to speak about it. About what?",
            "{opponent} had a good day. I had a good hat. One of the two lasts.",
        ],
        [Topic.KnockedYouOut] =
        [
            "You lost to the better side, {name}. There is no shame in it, only a pattern.",
            "The cup and I have an appointment. You were on the way.",
            "You may tell people that {club} needed all eleven men. It isn't true, but you may tell them.",
            "Well fought, {name}. I'll mention you in my speech.",
            "A good match. You had the pleasure of it, and I had the result.",
        ],
        [Topic.KnockedOutByYou] =
        [
            "Enjoy the next round, {name}. I've kept it warm for you.",
            "The cup has lost its favourite. I mean us.",
            "I let you through. A cup needs surprises.",
            "You've beaten {club}. Have it framed. It'll go up in value.",
            "We leave with our heads held high. It's how we missed the ball.",
        ],
        [Topic.Welcome] =
        [
            "{name}, is it? You may watch {club} and learn.",
            "Welcome, {name}. The top of the table is taken.",
            "A newcomer. I was one too, {name}, for about an afternoon.",
            "Welcome, {name}. When people ask who welcomed you, say it was me.",
            "{name}, remember this day. You've just been noticed by {club}.",
        ],
        [Topic.Alliance] =
        [
            "I have seen you win, {name}. {alliance} might have a place for you. I don't say that often.",
            "{alliance} is where the good ones meet. I'm there, which proves it. You may come and look.",
            "I invite few managers to our alliance. You may consider yourself one of them.",
        ],
        [Topic.AllianceMember] =
        [
            "{name} is with us now. It was my idea.",
            "Welcome. You'll find that the bar is high here. I put it there.",
            "Good. Somebody new to look up to me.",
        ],
        [Topic.AllianceLevel] =
        [
            "{level}. I expected nothing less, and most of it was my doing.",
            "Another level. The others will need a telescope.",
            "A new level! You're all welcome.",
        ],
        [Topic.Borrowed] =
        [
            "{borrowed} may play seven matches for {club}. He'll tell his grandchildren.",
            "A sensible loan, {name}. He'll learn a lot here.",
            "Thank you. Even a great side can use a hand, now and then.",
            "I don't borrow, {name}. I give {borrowed} a chance.",
            "{name}, you'll get him back better than he was. They all say so.",
            "{borrowed} and {club}: it was only a matter of time.",
            "He may stand beside me for the photo. You're welcome, {name}.",
        ],
        [Topic.NobodyToLend] =
        [
            "My players are busy being excellent, {name}. None of them can be spared.",
            "I've nobody on the bench who'd help you. My bench is short, my eleven is good.",
        ],
        [Topic.NeedsKeeper] =
        [
            "Even the best keeper tires, and {player} is the best. I'd take another for a few matches.",
            "{player} is resting his famous gloves. One of you may send me a keeper.",
        ],
        [Topic.NeedsBowler] =
        [
            "{player} has carried us all, and needs a rest. I'm accepting offers of a bowler.",
            "{player} is too good to be worn out. One of you may send me a bowler for a few matches.",
        ],
        [Topic.NeedsHelp] =
        [
            "{defeats} defeats in a row? Pure bad luck. A {wanted} would help me prove it.",
            "We have let others win {defeats} times in a row. That's enough. Who'll lend me a {wanted}?",
        ],
        [Topic.Press] =
        [
            "I see you're in the papers. They usually write about me.",
            "A fair story. With my name in it, it would have been a good one.",
            "I've read your story. My own press office will reply in due course.",
        ],
    };
}
