namespace Vantrel.Server;

sealed class FriendsManual() : ManualSection(ManualTopic.Friends, "Friends and talk", "forum", place: 181,
    ("How do I make friends?",
     "Follow managers on their club's page, or invite several from your friends page. Those who follow you back are your friends, and those waiting for you to "
         + "do so are listed there, too. Some take their time, and a few only talk to managers of their own level. Where you can log in with Facebook, your "
         + "friends page finds the ones you have there, and can invite the others."),
    ("What are friends good for?",
     "You see who's online, can play them right away, and can give them Glintcoins you've bought. The league's council, which looks after all managers, also "
         + $"pays you for your first {FriendRewards.MaxFriends} friends."),
    ("Why do friends ask for points?",
     "Friends close to their next level can ask for the points they still need. You give half, and the council gives the other half. When you're close "
         + "yourself, your friends are asked for you."),
    ("How do I reach a friend elsewhere?",
     "Press your friend on the friends page, and ask for a Facebook name or a WhatsApp number. That works if they allow it in their settings, and they decide "
         + "what to answer."),
    ("Where do managers talk?",
     $"From manager level {Reputations.LevelOf(Feature.Chat)}, you can open chats from home: with everybody, your league, your alliance, or a single manager."),
    ("How do I show others a player?",
     "Share him on his page, and paste what you get into a chat or a post: readers can go straight to him from there. Clubs and forum posts can be shared, "
         + "too. And if somebody sends you one elsewhere, paste it into the search."),
    ("What if somebody bothers me?",
     "Press a message in a chat to report it, or block its writer: then neither of you hears from the other. What several managers report is hidden until "
         + "whoever runs the server has looked at it."));
