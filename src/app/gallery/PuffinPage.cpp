#include "app-frame/scenery/Puffin.h"
#include "app/gallery/Gallery.h"
#include "engine/drawing/Particles.h"
#include "engine/ui/Button.h"

namespace Tandrel {

GALLERY_PAGE(Puffin, "penguin") {
  const Ref<Puffin> puffin = page.cards->Add<Puffin>(820);
  const Ref<Column> moods = page.Card("Moods");
  moods->Add<Button>("Rest")->onClicked += {puffin, &Puffin::Rest};
  moods->Add<Button>("Talk")->onClicked += {puffin, &Puffin::Talk};
  moods->Add<Button>("Cheer")->onClicked += {puffin, &Puffin::Cheer};

  const Ref<Column> effects = page.Card("Effects");
  for (const auto& [name, style] :
       {std::pair("Sparkle", ParticleStyles::sparkle), std::pair("Confetti", ParticleStyles::confetti),
        std::pair("Puff", ParticleStyles::puff), std::pair("Firework", ParticleStyles::firework)}) {
    const Ref<Particles> particles = puffin->Add<Particles>(style);
    particles->order = 100;  // in front of the puffin
    effects->Add<Button>(name, Theme::secondary)->onClicked += {particles, [=] { particles->Play(); }};
  }
}

}  // namespace Tandrel
