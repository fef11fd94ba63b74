function shines(size) return size > 0.4 end
