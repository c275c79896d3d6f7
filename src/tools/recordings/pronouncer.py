"""Tells in phonemes how the content's texts are to be said."""

import json
import re

from hibari.g2p import G2P

VOWELS = 'aɑɒɔəɛɜɪʊʌiuAIQWY'
LONGEST = 500  # in phonemes


def look_up(sounds, sound):
    if sound not in sounds: raise ValueError(f'has an unknown sound, "{sound}"')
    return sounds[sound]


class Pronouncer:
    def __init__(self, tables, pronunciations):
        """The tables are a folder; the pronunciations are those of the word lists, such as "sh-sh/i-i1/p-p"."""
        self._phonemes = json.loads((tables / 'phonemes.json').read_bytes())
        self._sounds = json.loads((tables / 'sounds.json').read_bytes())
        self._read = G2P(british=True)
        self._listed = {re.sub(r'-\w+|/', '', word).lower(): re.findall(r'-(\w+)', word) for word in pronunciations}

    def pronounce(self, text, is_told=False):
        """The phonemes, and among them the recipes of pure sounds in brackets. What is told slowly begins with "~"."""
        pieces = re.split(r'\[\[(.*?)\]\]', re.sub(r'\b[Ss]hh\b', '[[S]]', text))  # which it would spell out
        for i, piece in enumerate(pieces):
            if i % 2:
                pieces[i] = f'[{look_up(self._sounds, piece)}]'
                continue
            # Before a sound the voice has something left to say, so it must not fall as at a full stop.
            said = self._words(piece, '.' if i + 1 == len(pieces) else ',')
            if len(said) > LONGEST: raise ValueError('is too long for one breath of the voice')
            # Slowed down, a short text gets syllables that it doesn't have.
            pieces[i] = '~' * (is_told and len(said.split()) >= 5) + said
        if not any(pieces): raise ValueError('has nothing to say')
        return ' '.join(piece for piece in pieces if piece)

    def _words(self, text, end):
        text = re.sub(r'^[\s.,!?]+', '', text).rstrip()
        if not re.search(r'\w', text): return ''
        if text[-1] not in '.,:!?': text += end
        word = text[:-1].lower()
        if word in self._listed: return self._listed_word(word) + text[-1]
        text = re.sub(r'\{([^{}]+)\}', lambda found: f'[word](/{self._dictated(found[1].split())}/)', text)
        if re.search(r'[{}]|\[\[|\]\]', text): raise ValueError('has a bracket without its other half')
        # In a sentence "owl" would sound like "Al", and "hmm" like "whom".
        return self._guess(text).replace('Wl', 'Wəl').replace('hmm', 'hˈʌm')

    def _guess(self, text):
        # A full stop that stands apart ends a sentence, and no abbreviation: "no." would be "number".
        said = self._read(re.sub(r'(?<=\w)(?=\.+(\W|$))', ' ', text))
        return said if isinstance(said, str) else said[0]

    def _listed_word(self, word):
        """A guess knows the stress and the weak vowels, but may be of another reading than the listed one."""
        listed, guess = self._dictated(self._listed[word]), self._guess(word)
        frame = lambda phonemes: re.sub(f'[{VOWELS}]', '-', re.sub('[ˈˌːᵊ]', '', phonemes))
        stressed = guess.partition('ˈ')[2][:1]
        return guess if stressed and stressed in listed and frame(guess) == frame(listed) else listed

    def _dictated(self, sounds):
        """A word by its sounds. A "'" marks the stressed vowel, which is else the first full one."""
        vowels = [i for i, sound in enumerate(sounds) if sound[-1].isdigit()]
        order = [*(i for i in vowels if sounds[i][0] == "'"), *(i for i in vowels if sounds[i] != 'u2'), *vowels, -1]
        return ''.join('ˈ' * (i == order[0]) + look_up(self._phonemes, sound.lstrip("'")) for i, sound in enumerate(sounds))
